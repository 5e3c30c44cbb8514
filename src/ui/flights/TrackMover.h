#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// A small thing that flies over the screens to a place on one of them, or to
// something in the scene, wherever the camera sees that. It leaves in a direction of its own, turns
// towards the target and speeds up; the longer it flies the better it turns, so it always arrives.
// It grows while it turns, and becomes small again on the last part of its way.
class TrackMover : public Component {
 public:
  std::function<void()> destroyEvent;  // once, when it has arrived

  // `heading` in degrees: 0 is to the right, 90 up. Without a target the flight ends at once.
  void StartMove(Ref<Object> target, float heading);
  bool IsMoving() const { return moving; }
  // Where it would meet this target.
  static Vec3 GoalOf(const Object& target);

  // --- authored, in units of the screen and seconds
  float moveVelocity = 900, minVelocity = 600, maxVelocity = 3000;
  float acceleration = 4000;
  float rotateVelocity = 300;  // degrees
  float maxSize = 1;

  void OnEnabled() override { moving = false; }
  void OnFrame() override;

 private:
  void EndMove();
  Vec2 WayToTarget() const;
  void Grow(float angle);  // degrees that it still has to turn

  Ref<Object> endTF;
  Vec2 direction{1, 0};
  float speed = 0, lastDistance = 0, startDistance = 0, startAngle = 0, age = 0;
  bool moving = false;
};

}  // namespace skip
