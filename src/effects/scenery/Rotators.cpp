/*
 * Adds fixed angles to a model through a repeating call that OnEnabled starts and OnDisabled
 * cancels, with MayTurn asked before each turn.
 */
#include "effects/scenery/Rotators.h"

#include "data/state/GameState.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"

namespace skip {

static const Registered<Rotator> registered{
    "Rotator",
    {Field("x", &Rotator::x), Field("y", &Rotator::y), Field("z", &Rotator::z),
     Field("Cancel", &Rotator::Cancel), Field("Playing", &Rotator::Playing),
     Field("TryAndBG", &Rotator::TryAndBG)}};

namespace {
constexpr float kStep = 0.0167f;
}

void Rotator::OnEnabled() {
  Every(0, kStep, [this] { Rotate(); });
}

// The flags add up: Cancel has to be true, Playing also asks for a running song, and TryAndBG for
// IsPlayBackMusic or a background id equal to the audition id.
bool Rotator::MayTurn() const {
  if (!Cancel) return false;
  if (Playing) {
    const GameScene* song = GameScene::Instance();
    if (!song || !song->IsPlaying) return false;
  }
  return !TryAndBG || GameFlow::notes().IsPlayBackMusic ||
         gameState().mBackgroundId() == gameState().mAuditionId;
}

void Rotator::Rotate() {
  // A z of 1 makes about 60 degrees a second.
  if (MayTurn()) object().SetLocalEuler(object().LocalEuler() + Vec3(x, y, z));
}

void Rotator::ShopRun() {
  z = 1;
  Playing = false;
}

void Rotator::SetOrignVector() {
  if (!object().Parent()) return;
  lies = object().Parent()->LocalRotation();
  object().Parent()->SetLocalRotation({1, 0, 0, 0});
}

void Rotator::RecoverOrignVector() {
  if (object().Parent()) object().Parent()->SetLocalRotation(lies);
}

}  // namespace skip
