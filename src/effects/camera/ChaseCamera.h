#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// A camera that goes after something, softly, and looks at something or leans as it does.
// In songs the road leads the camera; the developer's word "chase" lets it go after the
// pebble instead, for films.
class ChaseCamera : public Component {
 public:
  Ref<Object> MoveTo;      // where it goes
  Ref<Object> LookAt;      // what it looks at
  Ref<Object> RollTo;      // as whose it leans; before that it looks at nothing
  float ChaseTime = 0.5f;  // seconds that it stays behind; a turn takes twice as long
  Vec3 currentCameraOffset{0}, shakeOffset{0};  // beside the place where it goes

  static void Chase(float seconds);  // the pebble; 0 ends it

  void OnEnabled() override;
  void OnStarted() override;
  void OnLateStep() override;
  void OnDisabled() override;

 private:
  void Move();
  void Turn();
  Vec3 at{0}, positionVelocity{0}, startPosition{0};
  Quat startRotation{1, 0, 0, 0};
  double rollStartTime = 0;
};

}  // namespace skip
