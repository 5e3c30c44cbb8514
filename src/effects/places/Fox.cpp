/*
 * Turns names heard on the event bus into triggers and a "run" flag of an Animator, with two
 * booleans to alternate the leaps and to drop repeated runs. RefDogPos works apart from that and
 * publishes its own object 0.3 seconds after it is enabled.
 */
#include "effects/places/Fox.h"

#include <utility>

#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<DogAniCor> registeredAnimal{"DogAniCor",
                                                    {Field("animator", &DogAniCor::animator)}};
static const Registered<RefDogPos> registeredPlace{"RefDogPos"};

namespace {
// Its animations are called by these.
constexpr const char* kLeap = "leap";  // now this way, now the other
constexpr const char* kLeaps[] = {"leapLeft", "leapRight"};
constexpr const char* kRun = "run";  // until it rests
constexpr const char* kRest = "rest";
constexpr const char* kAgain = "again";  // the song begins anew
}  // namespace

void DogAniCor::OnCreated() {
  EventBus::Subscribe(EventNames::DogAnimator, *this, &DogAniCor::PlayerAnimator);
  EventBus::Subscribe(EventNames::restoration, *this, &DogAniCor::restoration);
  // For joy at each new section of the song.
  EventBus::Subscribe(EventNames::ChangeAnima, *this, [this](float) { PlayerAnimator(kLeap); });
}

void DogAniCor::PlayerAnimator(std::string name) {
  if (!animator) animator = object().Get<Animator>();
  if (name.empty() || !animator) return;
  if (name == kLeap) {
    // The side changes before it is used, so the first leap is "leapRight" and the second
    // "leapLeft".
    otherLeap = !otherLeap;
    return animator->SetTrigger(kLeaps[otherLeap ? 1 : 0]);
  }
  if (name == kRun) {
    // The exchange raises `runs` and tells its old value, so a repeated "run" does nothing until
    // "again" lowers it.
    if (!std::exchange(runs, true)) animator->Set(kRun, true);
    return;
  }
  if (name == kRest) animator->Set(kRun, false);
  if (name == kAgain) runs = false;
  // "rest" and "again" come through here as well and fire triggers of their own names.
  animator->SetTrigger(name);
}

void RefDogPos::OnEnabled() {
  In(0.3f, [this] { Send(); });
}

void RefDogPos::Send() { EventBus::Publish(EventNames::RefDogPos, &object()); }

}  // namespace skip
