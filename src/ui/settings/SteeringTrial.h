#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Pointer.h"

namespace skip {

class RotateController;

// A stretch of water on a page, with a pebble that follows the finger exactly as
// far, and as softly, as in a song.
class SteeringTrial : public Component, public PressTaker {
 public:
  Ref<Object> pebble;  // wears the player's model

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;
  void OnPress(const PointerEvent& event) override;
  void OnRelease(const PointerEvent&) override { finger = kNone; }

 private:
  static constexpr int kNone = -1;
  Ref<RotateController> steered;  // moves in the units of the road
  int finger = kNone;
};

}  // namespace skip
