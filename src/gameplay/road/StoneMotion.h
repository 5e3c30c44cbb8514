#pragma once

#include "engine/core/Component.h"

namespace skip {

// A stone that slides from side to side.
class KuaiSideMove : public Component {
 public:
  void OnEnabled() override { direction = 1; }
  void OnFrame() override;
  float RefX(float seconds) const;  // where it will be by then

 private:
  float direction = 1;  // to the right
};

// A stone that travels under the pebble.
class BallXFollow : public Component {
 public:
  void OnFrame() override;
};

}  // namespace skip
