#include "effects/places/Passers.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<PeriodicAnimShow> registeredShow{"PeriodicAnimShow"};
static const Registered<PeriodicFlyBy> registeredFlyBy{"PeriodicFlyBy"};

namespace {
constexpr float kPause = 45;         // seconds
constexpr float kNearlyOver = 0.9f;  // of the animation
constexpr Vec3 kRests{200, 0, 0}, kStep{0.3f, 0, 0};
constexpr float kFarthest = 130;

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
  if (!animator) return;
  if (IsDue(countdown)) Show(true);
  if (playing && animator->NormalizedTime() > kNearlyOver) Show(false);
}

void PeriodicFlyBy::OnStarted() {
  home = object().LocalPosition();
  object().SetLocalPosition(kRests);
}

void PeriodicFlyBy::OnFrame() {
  if (IsDue(countdown)) {
    moving = true;
    object().SetLocalPosition(home);
  }
  if (!moving) return;
  if (object().Position().x < kFarthest) return object().Translate(kStep);
  moving = false;
  object().SetLocalPosition(kRests);
}

}  // namespace skip
