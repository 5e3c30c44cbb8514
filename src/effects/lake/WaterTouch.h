#pragma once

#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Prototype.h"
#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"

namespace skip {

// Water that answers a finger: a ring where it was touched, and a soft note,
// higher to the right.
class WaterTouch : public Component, public PressTaker {
 public:
  Ref<Camera> camera;
  Template ring;
  float level = 0;  // of the water
  Ref<AudioSource> voice;
  std::vector<float> pitches;  // from the left to the right

  void OnPress(const PointerEvent& event) override;
  void OnRelease(const PointerEvent&) override {}
};

}  // namespace skip
