#pragma once

#include <string>

#include "engine/core/Component.h"

namespace skip {

// On a pebble's model: whoever wears that pebble has company in songs.
class Companion : public Component {
 public:
  std::string unit;  // a template
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  Ref<Object> companion;
};

}  // namespace skip
