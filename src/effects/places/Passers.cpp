/*
 * Brings on passing sights by a countdown that each component keeps for itself and IsDue winds up
 * again. PeriodicAnimShow switches a child on and off by the progress of its animation; Flyer
 * moves its object step by step until it is beyond a limit, then parks it.
 */
#include "effects/places/Passers.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<PeriodicAnimShow> registeredShow{"PeriodicAnimShow"};
static const Registered<PeriodicFlyBy> registeredFlyBy{"PeriodicFlyBy"};
static const Registered<PeriodicFlyer> registeredFlyer{"PeriodicFlyer"};

namespace {
constexpr float kPause = 45;         // seconds
constexpr float kNearlyOver = 0.9f;  // of the animation

// Counts down, and begins anew when it is through.
bool IsDue(float& countdown) {
  countdown -= engine().clock.FrameTime();
  if (countdown > 0) return false;
  countdown = kPause;
  return true;
}
}  // namespace

void PeriodicAnimShow::OnStarted() {
  if (object().ChildCount() > 0) animator = object().Child(0).GetBelow<Animator>(true);
}

void PeriodicAnimShow::Show(bool shown) {
  playing = shown;
  object().Child(0).SetActive(shown);
  animator->SetEnabled(shown);
}

void PeriodicAnimShow::OnFrame() {
  // Show uses the child and the animator without asking, so this guard has to come first.
  if (!animator) return;
  if (IsDue(countdown)) Show(true);
  if (playing && animator->NormalizedTime() > kNearlyOver) Show(false);
}

void Flyer::OnStarted() {
  // Home must be read before the object is moved to its resting place.
  home = object().LocalPosition();
  object().SetLocalPosition(course.rests);
}

void Flyer::OnFrame() {
  if (IsDue(countdown)) {
    flying = true;
    object().SetLocalPosition(home);
  }
  if (!flying) return;
  if (object().Position()[course.axis] < course.farthest) return object().Translate(course.step);
  flying = false;
  object().SetLocalPosition(course.rests);
}

// It first comes after 30 seconds. From x = 100 it needs about 100 steps of 0.3 to pass 130, then
// rests at x = 200.
PeriodicFlyBy::PeriodicFlyBy() : Flyer({30, {0.3f, 0, 0}, {200, 0, 0}, 0, 130}) {}
PeriodicFlyer::PeriodicFlyer() : Flyer({15, {0.15f, 0.3f, 0}, {0, 100, 0}, 1, 50}) {}

}  // namespace skip
