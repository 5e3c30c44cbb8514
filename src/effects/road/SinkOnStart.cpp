/*
 * Holds an object at height -5 until LevelStart, then lifts it to the height it started with;
 * restoration sinks it again.
 */
#include "effects/road/SinkOnStart.h"

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "gameplay/song/GameScene.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/util/TransformUtil.h"

namespace skip {

static const Registered<SinkOnStart> registered{"SinkOnStart"};

namespace {
constexpr float kDepth = -5;
constexpr float kUp = 0.7f;        // seconds
constexpr float kWaits = 0.0125f;  // for each unit that it lies away
}  // namespace

void SinkOnStart::OnStarted() {
  if (!GameScene::Instance()) return;  // the place is only looked at
  // Must be read before Sink overwrites the height.
  home = object().LocalPosition().y;
  Sink();
  EventBus::Subscribe(EventNames::restoration, *this, &SinkOnStart::Sink);
  engine().messages->Listen(MessageNames::LevelStart, *this, [this] { Surface(); });
}

void SinkOnStart::Sink() { TransformUtil::SetPosY(object(), kDepth); }

void SinkOnStart::Surface() {
  // The delay grows with distance: at z 80 it is 80 * 0.0125 = 1 second, at z 0 none.
  MoveYTo(object(), home, kUp).In(Ease::OutBack).Delay(object().Position().z * kWaits);
}

}  // namespace skip
