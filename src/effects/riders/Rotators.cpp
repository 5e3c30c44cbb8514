/*
 * Turns models in small fixed steps, by a repeated call that OnEnabled starts and OnDisabled
 * cancels. Every step first asks MayTurn, which Rotator2 overrides and also uses to switch what
 * its cover shows. SetOrignVector and RecoverOrignVector enclose a ride, during which the upright
 * turn replaces x, y and z.
 */
#include "effects/riders/Rotators.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/ui/Graphic.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"

namespace skip {

static const Registered<Rotator> registered{
    "Rotator",
    {Field("x", &Rotator::x), Field("y", &Rotator::y), Field("z", &Rotator::z),
     Field("Cancel", &Rotator::Cancel), Field("Playing", &Rotator::Playing),
     Field("TryAndBG", &Rotator::TryAndBG)}};

static const Registered<AutoRotator, Rotator> registeredAuto{"AutoRotator"};
static const Registered<Rotator2, Rotator> registeredRecord{"Rotator2"};
static const Registered<RotationLock> registeredLock{"RotationLock"};

namespace {
constexpr float kStep = 0.0167f;
constexpr float kUsualSpeed = 12;  // of a pebble in a song
constexpr int kSteady = 4019;      // this pebble stands upright

// How a pebble turns that stands on something.
Vec3 Upright() {
  const auto& account = gameState().mAccount;
  // Without an account it turns as well. Two degrees a step make about 120 a second, a full turn
  // in three.
  return {0, account && account->SelectedWeaponId == kSteady ? 0 : 2, 0};
}
}  // namespace

void Rotator::OnEnabled() {
  // Worked out once for each enabling, so a later change of ballspeed waits for the next one; 18
  // gives a pace of 1.5.
  const float pace = Playing ? RunTuning::Instance().ballspeed / kUsualSpeed : 1;
  Every(0, kStep, [this, pace] {
    if (!MayTurn()) return;
    // Below, y is applied on the left, about the parent's axis, and x and z on the right, about
    // the model's own. Normalizing keeps rounding errors from piling up over many steps.
    const Vec3 by = (rides ? Upright() : Vec3(x, y, z)) * pace;
    // Not by its angles: x would turn back at the top.
    object().SetLocalRotation(glm::normalize(FromEuler({0, by.y, 0}) * object().LocalRotation() *
                                             FromEuler({by.x, 0, by.z})));
  });
}

bool Rotator::MayTurn() {
  if (!Cancel || GameScene::Rests()) return false;
  if (Playing && !GameScene::Plays()) return false;
  return !TryAndBG || GameFlow::notes().IsPlayBackMusic ||
         gameState().mBackgroundId() == gameState().mAuditionId;
}

void AutoRotator::OnEnabled() {
  y = Upright().y;
  Rotator::OnEnabled();
}

void Rotator2::OnEnabled() {
  if (const Object* cover = object().Parent()) {
    // Found before the steps begin, as MayTurn switches both.
    mPlayingObject = cover->Find("playing");
    mIdleObject = cover->Find("idle");
  }
  Rotator::OnEnabled();
}

bool Rotator2::MayTurn() {
  // Leaves the cover as it is, since the switching comes after this.
  if (!Cancel) return false;
  const bool heard = !TryAndBG || song == gameState().mAuditionId;
  if (mPlayingObject) mPlayingObject->SetActive(heard);
  if (mIdleObject) mIdleObject->SetActive(!heard && !inSleeve);
  // Unheard and in its sleeve, the record is hidden and so is the idle one: only the cover's
  // picture is left.
  if (auto* record = object().Get<Graphic>()) record->SetEnabled(heard || !inSleeve);
  return heard;
}

void Rotator::ShopRun() {
  z = 1;
  Playing = false;
}

void Rotator::SetOrignVector() {
  // A second call must not get further, or it would overwrite lies with the upright turn. Without
  // a parent, rides stays false, so RecoverOrignVector does nothing either.
  if (!object().Parent() || std::exchange(rides, true)) return;
  lies = object().Parent()->LocalRotation();
  object().Parent()->SetLocalRotation({1, 0, 0, 0});
  object().SetLocalRotation({1, 0, 0, 0});
}

void Rotator::RecoverOrignVector() {
  if (!std::exchange(rides, false)) return;
  object().Parent()->SetLocalRotation(lies);
  object().SetLocalRotation({1, 0, 0, 0});
}

}  // namespace skip
