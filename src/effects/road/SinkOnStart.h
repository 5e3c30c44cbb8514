#pragma once

#include "engine/core/Component.h"

namespace skip {

// Waits under the water until the song begins, and comes up then; what lies nearer
// comes first.
class SinkOnStart : public Component {
 public:
  void OnStarted() override;

 private:
  void Sink();
  void Surface();
  float home = 0;  // height
};

}  // namespace skip
