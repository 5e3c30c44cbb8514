#pragma once

#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Prototype.h"
#include "engine/ui/Pointer.h"

namespace skip {

// The calm lake answers a finger: with a ring where it was touched, and a soft
// note, higher to the right. Stands on a screen's graphic that takes the touch.
class WaterTouch : public Component, public PressTaker {
 public:
  Template ring;
  Ref<AudioSource> voice;
  std::vector<float> pitches;  // from the left to the right

  void OnPress(const PointerEvent& event) override;
  void OnRelease(const PointerEvent&) override {}
};

}  // namespace skip
