#pragma once

#include "shell/core/ComponentSingleton.h"

namespace skip {

class RotateController;
struct Touch;

// The player's finger on the lake. It may lie anywhere: only how far it moves
// counts. One finger steers at a time, from its first touch until it is lifted.
class DragSteering : public ComponentSingleton<DragSteering, SingletonLife::Scene> {
 public:
  void Steer(Ref<RotateController> pebble) { steered = pebble; }
  // Pixels. The road keeps its size in a wide window, so a hand has as far to go there.
  static float RoadWidth();
  // Where the finger has to be next for a drag of this share of the road's width.
  float FingerFor(float drag) const;

  void OnFrame() override;

 private:
  void OnInstance() override;
  void Follow(const Touch& touch);
  const Touch* FollowedTouch();

  static constexpr int kNone = -1;
  Ref<RotateController> steered;
  bool enabled = true;  // the player steers now, not the road
  int finger = kNone;   // the one that is followed
  float lastX = 0;      // where it was
  bool resting = true;  // where it was does not count
};

}  // namespace skip
