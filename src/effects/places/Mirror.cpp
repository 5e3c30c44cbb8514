/*
 * Gives a second camera the view that a flat mirror would show. MirrorCameraFollower puts its
 * object at the reflected place of the first eye, and MirrorProjection builds a lopsided lens from
 * its own object's position, so the eye has to be moved before the lens is made. PebbleMirror
 * follows the ball and puts its body on the mirrored layer.
 */
#include "effects/places/Mirror.h"

#include <cmath>

#include "engine/core/Registered.h"
#include "gameplay/ball/BallCtrl.h"
#include "shell/core/GameUtil.h"
#include "shell/util/VectorUtil.h"

namespace skip {

static const Registered<MirrorCameraFollower> registeredFollower{
    "MirrorCameraFollower",
    {Field("mirrorPlane", &MirrorCameraFollower::mirrorPlane),
     Field("mainCamera", &MirrorCameraFollower::mainCamera)},
    10};
static const Registered<MirrorProjection> registeredProjection{
    "MirrorProjection",
    {Field("mirrorPlane", &MirrorProjection::mirrorPlane),
     Field("estimateViewFrustum", &MirrorProjection::estimateViewFrustum),
     Field("setNearClipPlane", &MirrorProjection::setNearClipPlane),
     Field("nearClipDistanceOffset", &MirrorProjection::nearClipDistanceOffset),
     Field("pictureSize", &MirrorProjection::pictureSize)},
    20};
static const Registered<PebbleMirror> registeredPebble{"PebbleMirror", {}, 5};

namespace {
constexpr float kHalf = 5;  // of the mirror
}

void MirrorCameraFollower::OnLateStep() {
  const Camera* eye = mainCamera ? mainCamera.Get() : Camera::Main();
  if (!mirrorPlane || !eye) return;
  const Mat4& plane = mirrorPlane->WorldMatrix();
  Vec4 at = glm::inverse(plane) * Vec4(eye->object().Position(), 1);
  // In the plane's own space the mirror is y = 0, so a change of sign reflects. With a level plane
  // at height 2 and an eye at 5, y goes from 3 to -3, and the eye lands at -1.
  at.y = -at.y;
  object().SetPosition(plane * at);
}

void MirrorProjection::OnStarted() {
  auto* camera = object().Get<Camera>();
  // A camera that already has a target keeps it, and the mirror's material is left as it is.
  if (!camera || camera->target) return;
  const int size = static_cast<int>(pictureSize);
  camera->target = RenderTexture::Make(size, size, /*depth=*/true);
  if (auto* mirror = mirrorPlane ? mirrorPlane->Get<Drawable>() : nullptr)
    mirror->OwnMaterial().Set("mirror", std::shared_ptr<Texture>(camera->target));
}

void MirrorProjection::OnLateStep() {
  auto* camera = object().Get<Camera>();
  if (!mirrorPlane || !camera) return;
  const Vec3 eye = object().Position();
  const auto corner = [this](float x, float z) {
    return Vec3(mirrorPlane->WorldMatrix() * Vec4(x * kHalf, 0, z * kHalf, 1));
  };
  Vec3 low = corner(-1, -1), aside = corner(1, -1), up = corner(-1, 1);
  Vec3 right = aside - low, rise = up - low;
  // Swapping the lower and upper edges turns `out` to the eye's side, which keeps `distance` above
  // zero from either side.
  if (glm::dot(-glm::cross(low - eye, up - eye), aside - eye) < 0) {  // seen from behind
    low = up;
    rise = -rise;
    aside = low + right;
    up = low + rise;
  }
  const Vec3 x = Normalized(right), y = Normalized(rise), out = Normalized(-glm::cross(x, y));
  const float distance = -glm::dot(low - eye, out);
  if (std::abs(distance) < 1e-4f) return;  // the eye lies in the mirror
  // At a distance of 4 and the usual offset the near plane lies at 3.99, just before the mirror,
  // so what stands between it and the eye is cut away.
  if (setNearClipPlane) camera->nearest = distance + nearClipDistanceOffset;

  // The eye looks straight at the mirror's plane, through a window that lies aside.
  object().SetRotation(glm::quat_cast(glm::mat3(x, y, -out)));
  // The mirror's edges are measured from the eye and shrunk to the near plane. With near 1 and
  // distance 4, edges at -6 and 4 become -1.5 and 1.
  const float near = camera->nearest, far = camera->farthest, scale = near / distance;
  const float l = glm::dot(x, low - eye) * scale, r = glm::dot(x, aside - eye) * scale;
  const float b = glm::dot(y, low - eye) * scale, t = glm::dot(y, up - eye) * scale;
  Mat4 lens(0);
  lens[0][0] = 2 * near / (r - l);
  lens[1][1] = 2 * near / (t - b);
  // The 1 takes depth along the positive third axis, which the rotation above points at the
  // mirror; the two must agree. Depth runs from -1 at `near` to 1 at `far`.
  lens[2] = {-(r + l) / (r - l), -(t + b) / (t - b), (far + near) / (far - near), 1};
  lens[3][2] = -2 * far * near / (far - near);
  camera->projection = lens;
  if (estimateViewFrustum) {
    const float angle =
        glm::degrees(std::atan((glm::length(right) + glm::length(rise)) / glm::length(low - eye)));
    camera->fieldOfView = camera->Aspect() >= 1 ? angle : angle / camera->Aspect();
  }
}

void PebbleMirror::OnLateStep() {
  const BallCtrl* ball = BallCtrl::Find();
  if (!ball) return;
  const Object& pebble = ball->object();
  object().SetPosition(VectorUtil::ChangeY(pebble.Position(), object().Position().y));
  // Another pebble has been taken up.
  Object* now = pebble.ChildCount() > 0 ? pebble.Child(0).Control("Body") : nullptr;
  // The layer is changed once for each new body, not in each step.
  if (!now || body == now) return;
  body = now;
  GameUtil::ChangeChildrenLayer(*body, kLayer);
}

}  // namespace skip
