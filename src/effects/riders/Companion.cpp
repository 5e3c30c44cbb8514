#include "effects/riders/Companion.h"

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"

namespace skip {

static const Registered<Companion> registered{"Companion", {Field("unit", &Companion::unit)}};

void Companion::OnStarted() {
  // A pebble on a card or in the shop is alone.
  if (!GameScene::Instance() || !object().GetAbove<BallCtrl>()) return;
  if (const Template swimmer = engine().templates->Load(unit)) companion = &swimmer->Instantiate();
}

void Companion::OnDestroyed() {
  if (companion) companion->Destroy();
}

}  // namespace skip
