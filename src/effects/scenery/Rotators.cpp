#include "effects/scenery/Rotators.h"

#include "data/state/GameState.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "gameplay/song/GameScene.h"
#include "shell/GameFlow.h"

namespace skip {

static const Registered<Rotator> registered{
    "Rotator",
    {Field("x", &Rotator::x), Field("y", &Rotator::y), Field("z", &Rotator::z),
     Field("Cancel", &Rotator::Cancel), Field("Playing", &Rotator::Playing),
     Field("TryAndBG", &Rotator::TryAndBG)}};

namespace {
constexpr float kStep = 0.0167f, kRideSpin = 2;
}

void Rotator::OnEnabled() {
  OrignVector = Vec3(0);
  Every(0, kStep, [this] { Rotate(); });
}

bool Rotator::MayTurn() const {
  if (!Cancel) return false;
  if (Playing) {
    const GameScene* song = GameScene::Instance();
    if (!song || !song->IsPlaying) return false;
  }
  const GameFlow::Notes& notes = GameFlow::notes();
  return !TryAndBG || notes.IsPlayBackMusic || gameState().mBackgroundId() == notes.TryMusicId;
}

void Rotator::Rotate() {
  if (MayTurn()) object().SetLocalEuler(object().LocalEuler() + Vec3(x, y, z));
}

void Rotator::ShopRun() {
  z = 1;
  Playing = false;
}

void Rotator::StandUpright() {
  Object* holder = object().Parent();
  if (!holder) return;
  holder->SetLocalRotation({1, 0, 0, 0});
  holder->Child(0).SetLocalEuler({0, 90, 0});
}

void Rotator::SetOrignVector() {
  OrignVector = {x, y, z};
  StandUpright();
  x = z = 0;
  y = kRideSpin;
}

void Rotator::RecoverOrignVector() {
  if (OrignVector.y > 0 || OrignVector.z > 0) {
    x = OrignVector.x;
    y = OrignVector.y;
    z = OrignVector.z;
  }
  StandUpright();
}

}  // namespace skip
