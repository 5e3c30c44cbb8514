/*
 * Moves the main camera by the sum of two gliding offsets, late in the frame, and takes the same
 * amount off at the next OnFrame. An active ChaseCamera is handed the offsets instead and applies
 * them itself.
 */
#include "guests/buffs/CameraMotion.h"

#include "effects/camera/ChaseCamera.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/render/Camera.h"
#include "shell/EventNames.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<CameraMotion> registered{"CameraMotion", {}, 10};  // after the road

void CameraMotion::Glide::Go(CameraMotion& owner, const Move& move) {
  // The last tween writes to the same offset and would pull against the new one.
  tween.Kill();
  tween = engine().tweens->Start<Vec3>(
      owner, [this] { return offset; }, [this](const Vec3& at) { offset = at; }, move.to,
      move.seconds);
  tween.In(Ease::Linear);
  // The way back has a back of 0, which ends the chain: kClick takes 0.1 seconds out and 0.05
  // home. The time is copied, since move may be gone by then.
  if (move.back > 0)
    tween.OnComplete([this, &owner, back = move.back] { Go(owner, {Vec3(0), back, 0}); });
}

void CameraMotion::OnCreated() {
  EventBus::Subscribe(EventNames::restoration, *this, &CameraMotion::restoration);
  engine().messages->Listen(MessageNames::LevelGoBack, *this, [this](float) { restoration(); });
}

// The road is about to put the camera elsewhere.
void CameraMotion::restoration() {
  TakeOff();
  // Without this, the next OnLateStep would add the old offsets to the new place.
  for (Glide* glide : {&currentCameraOffset, &shakeOffset}) {
    glide->tween.Kill();
    glide->offset = Vec3(0);
  }
}

void CameraMotion::TakeOff() {
  if (added == Vec3(0)) return;
  if (Camera* camera = Camera::Main())
    camera->object().SetPosition(camera->object().Position() - added);
  // Makes a second call harmless, as both OnFrame and restoration may take off in one frame.
  added = Vec3(0);
}

void CameraMotion::OnLateStep() {
  Camera* camera = Camera::Main();
  if (!camera) return;
  // One that goes after the pebble takes them along on its own way.
  auto* chase = camera->object().Get<ChaseCamera>();
  // Here added stays as TakeOff left it, at zero, so nothing is subtracted later from a camera
  // that was not moved here.
  if (chase && chase->IsActiveAndEnabled()) {
    chase->currentCameraOffset = currentCameraOffset.offset;
    chase->shakeOffset = shakeOffset.offset;
    return;
  }
  added = currentCameraOffset.offset + shakeOffset.offset;
  if (added != Vec3(0)) camera->object().SetPosition(camera->object().Position() + added);
}

}  // namespace skip
