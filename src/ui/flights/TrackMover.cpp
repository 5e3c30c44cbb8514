/*
 * Steers an object frame by frame from where it stands to a target, then returns it to the pool
 * and tells its owner. StartMove notes the distance and angle at the start, and OnFrame moves,
 * turns and changes speed, with Grow deriving the size from those first values. EndMove is the
 * single way out, for an arrival as well as for a lost target. Set destroyEvent before StartMove,
 * which may already end the flight.
 */
#include "ui/flights/TrackMover.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/render/Camera.h"
#include "engine/ui/Rect.h"
#include "shell/util/MathUtil.h"
#include "shell/util/TransformUtil.h"

namespace skip {

static const Registered<TrackMover> registered{
    "TrackMover",
    {Field("moveVelocity", &TrackMover::moveVelocity),
     Field("minVelocity", &TrackMover::minVelocity), Field("maxVelocity", &TrackMover::maxVelocity),
     Field("acceleration", &TrackMover::acceleration),
     Field("rotateVelocity", &TrackMover::rotateVelocity), Field("maxSize", &TrackMover::maxSize)}};

namespace {
constexpr float kFar = 2.0f / 3;                     // share of the way after which it speeds up
constexpr float kAtStart = 0.6f, kAtTarget = 0.45f;  // of its size

// In degrees; to the left above 0.
float AngleBetween(const Vec2& from, const Vec2& to) {
  return MathUtil::ClampAngle180(MathUtil::ToDegree(VectorUtil::SignedAngle(from, to)));
}

// Counter-clockwise for positive degrees: {1, 0} turned by 90 becomes {0, 1}.
Vec2 Turned(const Vec2& way, float degrees) {
  const float radians = MathUtil::ToRadian(degrees);
  const float c = std::cos(radians), s = std::sin(radians);
  return {way.x * c - way.y * s, way.x * s + way.y * c};
}
}  // namespace

Vec3 TrackMover::GoalOf(const Object& target) {
  constexpr float kAbove = 2;  // it comes down on things in the scene
  // A target with a rect already stands on a canvas, so its position is used as it is. Others are
  // projected to pixels; without a main camera their plain position has to do.
  const Camera* camera = target.GetRect() ? nullptr : Camera::Main();
  if (!camera) return target.Position();
  const Vec3 pixel = camera->WorldToScreen(target.Position() + Vec3(0, kAbove, 0));
  return {pixel.x, pixel.y, 0};
}

// In units of the canvas it flies over, whatever the target stands on.
Vec2 TrackMover::WayToTarget() const {
  // Only the x scale is used, which presumes a parent scaled evenly in x and y.
  return Vec2(GoalOf(*endTF) - object().Position()) / object().Parent()->WorldScale().x;
}

void TrackMover::StartMove(Ref<Object> target, float heading) {
  endTF = target;
  speed = moveVelocity;
  direction = Turned({1, 0}, heading);
  age = 0;
  moving = true;
  if (!endTF) return EndMove();
  startDistance = lastDistance = glm::length(WayToTarget());
  startAngle = VectorUtil::Angle(direction, WayToTarget());
  Grow(startAngle);
}

// The smaller of two sizes wins, one growing from 0.6 with the turn, one shrinking to 0.45 with
// the approach. With a start distance of 900 shrinking begins at 600; at 300 left the second is
// 0.725 of maxSize. A zero start value counts as finished, which avoids dividing by it.
void TrackMover::Grow(float angle) {
  const float turned = startAngle > 0 ? 1 - Clamp01(std::abs(angle) / startAngle) : 1;
  const float near = startDistance > 0 ? 1 - Clamp01(lastDistance / (startDistance * kFar)) : 1;
  object().SetLocalScale(maxSize * std::min(Lerp(kAtStart, 1, turned), Lerp(1, kAtTarget, near)));
}

void TrackMover::OnFrame() {
  if (!moving) return;
  if (!endTF) return EndMove();
  const float elapsed = engine().clock.FrameTime();
  age += elapsed;

  const Vec2 way = WayToTarget();
  const float angle = AngleBetween(direction, way);
  // The turning limit grows with the square of the age: 300 degrees a second at first, 600 after
  // half a second, 1500 after one. Without that growth a fast mover could circle its target.
  const float most = rotateVelocity * (1 + age * age * 4) * elapsed;
  const float step = speed * elapsed;
  TransformUtil::LocalMove(object(), Vec3(direction * step, 0));
  direction = Turned(direction, MathUtil::Clamp(angle, -most, most));

  const float distance = glm::length(WayToTarget());
  // Moving away means the curve is too wide, so it brakes, though not below minVelocity. It speeds
  // up only while closing in on the last two thirds of the way.
  if (distance > lastDistance)
    speed = std::max(speed - acceleration * elapsed, minVelocity);
  else if (distance < startDistance * kFar)
    speed = std::min(speed + acceleration * elapsed, maxVelocity);
  lastDistance = distance;
  Grow(angle);
  // Close enough is what one frame would cover, 50 units at 3000 a second and 60 frames; a fixed
  // small radius could be jumped over.
  if (distance <= speed * elapsed) EndMove();
}

void TrackMover::EndMove() {
  moving = false;
  // Taken out before recycling, so that the pooled object keeps no old callback and this one runs
  // just once. It is called last, from a local copy, because the object may be in use again by
  // then.
  const std::function<void()> told = std::exchange(destroyEvent, {});
  engine().pool->Recycle(&object());
  if (told) told();
}

}  // namespace skip
