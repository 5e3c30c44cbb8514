/*
 * Moves an object softly after a target and turns it toward another, or leans it like a third.
 * Chase sets this up on the main camera and switches it by enabling and disabling. Each late step
 * moves first and turns afterwards, so the view is aimed from the new place. The place and
 * rotation kept at the start are what OnDisabled goes back to.
 */
#include "effects/camera/ChaseCamera.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/render/Camera.h"
#include "gameplay/ball/BallCtrl.h"
#include "shell/debug/Commands.h"
#include "shell/debug/DebugSettings.h"
#include "shell/util/VectorUtil.h"

namespace skip {

// After the road, which leads the camera, too.
static const Registered<ChaseCamera> registered{
    "ChaseCamera",
    {Field("MoveTo", &ChaseCamera::MoveTo), Field("LookAt", &ChaseCamera::LookAt),
     Field("RollTo", &ChaseCamera::RollTo), Field("ChaseTime", &ChaseCamera::ChaseTime)},
    15};
static const RegisteredCommand command{81, "chase", ChaseCamera::Chase};

void ChaseCamera::Chase(float seconds) {
  DebugSettings::Instance().chaseTime = seconds;  // the next song has another camera
  Camera* camera = Camera::Main();
  BallCtrl* pebble = BallCtrl::Find();
  if (!camera || !pebble) return;
  Object& eye = camera->object();
  auto* chase = eye.Get<ChaseCamera>();
  if (!chase) {
    chase = &eye.Add<ChaseCamera>();
    chase->LookAt = &pebble->object();
    chase->MoveTo = &Object::Create("chased", &pebble->object());
    // Hung on the pebble but placed where the camera is now, so the camera keeps its present
    // distance as the pebble moves.
    chase->MoveTo->SetPosition(eye.Position());
  }
  chase->ChaseTime = seconds;
  chase->SetEnabled(seconds > 0);
}

// Starts from the present place at rest; an old position or speed would make the camera jump when
// it is enabled again.
void ChaseCamera::OnEnabled() {
  at = object().Position();
  positionVelocity = Vec3(0);
}

void ChaseCamera::OnStarted() {
  startPosition = object().Position();
  startRotation = object().Rotation();
  rollStartTime = engine().clock.Now();
}

// The road goes on with its way along the song, and nothing else.
void ChaseCamera::OnDisabled() {
  if (startPosition == Vec3(0)) return;  // it has not begun
  // Height and side return to the start, while z stays where the song has come to.
  object().SetPosition(VectorUtil::ChangeZ(startPosition, object().Position().z));
  object().SetRotation(startRotation);
}

void ChaseCamera::OnLateStep() {
  Move();
  Turn();
}

void ChaseCamera::Move() {
  // Without a target the place is kept up to date, so one given later is approached from here.
  if (!MoveTo) {
    positionVelocity = Vec3(0);
    at = object().Position();
    return;
  }
  const Vec3 target = MoveTo->Position() + currentCameraOffset + shakeOffset;
  const float elapsed = engine().clock.FrameTime();
  // Each axis is smoothed by itself. A ChaseTime of 0 goes straight to the target.
  for (int axis = 0; axis < 3; ++axis)
    at[axis] = ChaseTime > 0
                   ? SmoothDamp(at[axis], target[axis], positionVelocity[axis], ChaseTime, elapsed)
                   : target[axis];
  object().SetPosition(at);
}

void ChaseCamera::Turn() {
  const double now = engine().clock.Now();
  if (RollTo) {
    const auto since = static_cast<float>(now - rollStartTime);
    // With a ChaseTime of 0.5, half the turn is done after 0.5 seconds and all of it after 1.
    const float share = ChaseTime > 0 ? Clamp01(since / ChaseTime * 0.5f) : 1;
    object().SetRotation(glm::slerp(startRotation, RollTo->Rotation(), share));
    return;
  }
  // Moves along while there is nothing to lean after, so that a lean begins at its start and not
  // midway.
  rollStartTime = now;
  if (!LookAt) return;
  const Vec3 way = Normalized(LookAt->Position() - object().Position());
  // Pitch is negated because looking down is a positive angle: a direction with y -0.5 gives 30
  // degrees. The roll stays 0.
  object().SetRotation(
      FromEuler({-glm::degrees(std::asin(way.y)), glm::degrees(std::atan2(way.x, way.z)), 0}));
}

}  // namespace skip
