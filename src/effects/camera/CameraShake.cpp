/*
 * Adds a short swing to an object's position and takes it off again, so that whoever moves the
 * object never builds on a shaken place. Shake picks direction, size and duration; each late step
 * then adds an offset, and OnFrame removes it before the next one. The restoration event ends a
 * shake at once.
 */
#include "effects/camera/CameraShake.h"

#include <cmath>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "engine/core/Registered.h"
#include "hub/GameFlow.h"
#include "shell/core/EventBus.h"
#include "shell/debug/DebugSettings.h"
#include "shell/util/VectorUtil.h"

namespace skip {

class MainUIWnd;

// After the road, which takes the camera along.
static const Registered<CameraShake> registered{
    "CameraShake",
    {Field("ShakeType", &CameraShake::ShakeType),
     Field("shakeTimeValue", &CameraShake::shakeTimeValue),
     Field("shakeAmount", &CameraShake::shakeAmount),
     Field("decreaseFactor", &CameraShake::decreaseFactor)},
    20};
static const Registered<FollowCameraShake, CameraShake> registeredFollower{
    "FollowCameraShake", {}, 20};

void CameraShake::OnCreated() {
  EventBus::Subscribe(EventNames::Shake, *this, &CameraShake::Shake);
  EventBus::Subscribe(EventNames::restoration, *this, &CameraShake::Rest);
}

void CameraShake::Tune(int strength) {
  const DebugSettings& tuning = DebugSettings::Instance();
  const bool tap = strength == 1;
  // A tuned value of -1 leaves the component's own value in place.
  const auto take = [](float& value, float tuned) {
    if (tuned != -1) value = tuned;
  };
  take(shakeTimeValue, tap ? tuning.shakeTime1 : tuning.shakeTime);
  take(shakeAmount, tap ? tuning.shakeAmount1 : tuning.shakeAmount);
  take(decreaseFactor, tap ? tuning.shakeDecreaseFactor1 : tuning.shakeDecreaseFactor);
  way = tap ? ShakeType : tuning.shakeType;
  // A way outside the four known ones has no vector built in Shake, so it is taken from the
  // settings here.
  if (way < Random || way > Forward) shakeVector3 = tuning.shakeVector3;
}

// Tune comes first because the duration and the vectors below use what it may change. A new shake
// replaces a running one; they do not add up.
void CameraShake::Shake(int strength) {
  way = ShakeType;
  if (!GameFlow::Exist<MainUIWnd>()) Tune(strength);  // they are for the camera of a song
  remainingTime = shakeTimeValue;
  if (way == Up) shakeVector3 = {0, shakeAmount, 0};
  if (way == Left) shakeVector3 = {-shakeAmount, 0, 0};
  if (way == Forward) shakeVector3 = {0, 0, shakeAmount};
}

// Draws from the cube until a point lies in the unit ball, which spreads the points evenly and
// favours no corner. The start at (1, 1, 1) lies outside, so at least one is drawn.
static Vec3 AnyPointInBall() {
  Random& random = engine().random;
  Vec3 point(1);
  while (glm::dot(point, point) > 1) point = VectorUtil::RandomVector3(random, Vec3(-1), Vec3(1));
  return point;
}

Vec3 CameraShake::Offset() const {
  if (remainingTime <= 0) return Vec3(0);
  // The sine reaches 0 together with the remaining time, so the shake ends without a jump.
  // decreaseFactor sets how fast it swings: 15 makes a full swing in about 0.42 seconds.
  const float swing = std::sin(remainingTime * decreaseFactor);
  return swing * (way == Random ? shakeAmount * AnyPointInBall() : shakeVector3);
}

// The road is about to put the camera elsewhere.
void CameraShake::Rest() {
  TakeOff();
  remainingTime = 0;
}

void CameraShake::TakeOff() {
  if (offset == Vec3(0)) return;
  // The exchange clears the offset, so a second call in the same frame takes nothing off twice.
  object().SetLocalPosition(object().LocalPosition() - std::exchange(offset, Vec3(0)));
}

void CameraShake::OnLateStep() {
  if (remainingTime <= 0) return;
  remainingTime -= engine().clock.FrameTime();
  // Overwrites the last offset, which must have been taken off by now or it would stay in the
  // position for good.
  offset = Offset();
  object().SetLocalPosition(object().LocalPosition() + offset);
}

}  // namespace skip
