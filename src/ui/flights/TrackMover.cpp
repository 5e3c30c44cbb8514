#include "ui/flights/TrackMover.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<TrackMover> registered{
    "TrackMover",
    {Field("moveVelocity", &TrackMover::moveVelocity),
     Field("minVelocity", &TrackMover::minVelocity), Field("maxVelocity", &TrackMover::maxVelocity),
     Field("acceleration", &TrackMover::acceleration),
     Field("rotateVelocity", &TrackMover::rotateVelocity)}};

namespace {
constexpr float kFar = 2.0f / 3;  // share of the way after which it speeds up

Vec2 Turned(const Vec2& way, float radians) {
  const float c = std::cos(radians), s = std::sin(radians);
  return {way.x * c - way.y * s, way.x * s + way.y * c};
}
}  // namespace

// In units of the canvas it flies over, whatever the target stands on.
Vec2 TrackMover::WayToTarget() const {
  return Vec2(endTF->Position() - object().Position()) / object().Parent()->WorldScale().x;
}

void TrackMover::StartMove(Ref<Object> target, float heading) {
  endTF = target;
  speed = moveVelocity;
  direction = Turned({1, 0}, glm::radians(heading));
  age = 0;
  moving = true;
  if (!endTF) return EndMove();
  startDistance = lastDistance = glm::length(WayToTarget());
}

void TrackMover::OnFrame() {
  if (!moving) return;
  if (!endTF) return EndMove();
  const float elapsed = engine().clock.FrameTime();
  age += elapsed;

  const Vec2 way = WayToTarget();
  const float angle =
      std::atan2(direction.x * way.y - direction.y * way.x, glm::dot(direction, way));
  const float most = glm::radians(rotateVelocity) * (1 + age * age * 4) * elapsed;
  const float step = speed * elapsed;
  const Vec3 place = object().LocalPosition();
  object().SetLocalPosition(place + Vec3(direction * step, 0));
  direction = Turned(direction, std::clamp(angle, -most, most));

  const float distance = glm::length(WayToTarget());
  if (distance > lastDistance)
    speed = std::max(speed - acceleration * elapsed, minVelocity);
  else if (distance < startDistance * kFar)
    speed = std::min(speed + acceleration * elapsed, maxVelocity);
  lastDistance = distance;
  if (distance <= speed * elapsed) EndMove();
}

void TrackMover::EndMove() {
  moving = false;
  const std::function<void()> told = std::exchange(destroyEvent, {});
  engine().pool->Recycle(&object());
  if (told) told();
}

}  // namespace skip
