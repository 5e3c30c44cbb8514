#include "guests/lanterns/Lanterns.h"

#include <algorithm>
#include <string>
#include <utility>

#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/LastPicture.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "ui/windows/Backgrounds.h"

namespace skip {

static const Registered<Lanterns> registered{"Lanterns"};

namespace {
constexpr float kLeaveFall = 0.5f;  // seconds
}

void Lanterns::OnCreated() {
  // In Thailand lights float on lotus leaves.
  const std::string_view name = gameState().Language.Get() == "Thai"
                                    ? SceneObjectNames::SceneObj_CheckPoint_Thai
                                    : SceneObjectNames::SceneObj_CheckPoint;
  lantern = engine().templates->Load("song/" + std::string(name));

  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, &Lanterns::Forget);
  messages.Listen(MessageNames::LevelRoundTransition, *this, [this](int) { Forget(); });
  messages.Listen(MessageNames::LevelJudging, *this, [this](const NotePoint& note, Landing& how) {
    const bool lit = note.mObject && note.mObject->lights;
    if (lit && (how == Landing::Perfect || how == Landing::Good)) Light(note);
  });
  // Whoever is brought back otherwise rests on the stone that was missed. One to which a lantern
  // has led has none yet.
  messages.Listen(MessageNames::LevelRevive, *this, [this] {
    const RunGameController& road = *object().Get<GameScene>()->mRoadGame;
    const NotePoint& note = road.listObstasclePos[road.jumpIndex - 1];
    if (note.mObject && note.mObject->lights) Light(note);
  });
  messages.Answer(MessageNames::LevelEnding, *this, [this](bool fallen) {
    if (!fallen || burning < 0) return false;
    Run(GoBack(std::exchange(burning, -1.0f)));
    return true;
  });
}

void Lanterns::Forget() {
  CancelCalls();
  burning = -1;
}

// Wide stones begin the parts of a song, and a chart may name others on which one can rest.
bool Lanterns::IsCheckPoint(const NotePoint& note) {
  if (note.Traits().Has(StoneTraits::BeginsPart)) return note.mType != NodeType::Star;
  return note.Type == StoneKind::Plain && note.mType == NodeType::CheckPoint;
}

void Lanterns::OnFrame() {
  const GameScene& song = *object().Get<GameScene>();
  if (!song.keepsResult) return;  // there is nothing to lose
  // The road may have been laid anew, up to the stone under the pebble.
  const auto& road = song.mRoadGame->listObstasclePos;
  for (std::size_t i = std::max(song.mRoadGame->jumpIndex - 1, 0); i < road.size(); ++i) {
    const NotePoint& note = road[i];
    if (!note.mObject && note.Type != StoneKind::Screw) return;  // yet to be laid
    if (IsCheckPoint(note) && !note.mObject->lights)
      note.mObject->lights = engine().pool->Spawn(lantern, &note.mObject->object());
  }
}

void Lanterns::Light(const NotePoint& note) {
  note.mObject->lights->GetBelow<Animator>()->Play("light");
  if (GameScene::Plays())
    object().Get<GameScene>()->sounds.Add(GameConst::Sound_hitgold1, note.beginTime);
  else
    GameFlow::PlaySound(GameConst::Sound_hitgold1);
  // By the next frame all that this landing brings is counted.
  In(0, [this, second = note.beginTime] {
    burning = second;
    counted = PlayStats::Instance();
  });
}

// The place of the fall fades away over the one to which it leads. It lies on a canvas of
// its own, below all screens, so it needs none of them.
Sequence Lanterns::GoBack(float second) {
  Object& fall = engine().templates->Load("song/LastFall")->Instantiate(&object());
  co_await KeepPicture(Camera::Main(), fall.GetBelow<RawImage>(true));
  GameScene& song = *object().Get<GameScene>();
  PlayStats::Instance().Restore(counted);
  song.CheckPointTime = second;
  engine().messages->Send(MessageNames::LevelRevive);
  BackgroundExtWnd::FadeVisiable(fall, kLeaveFall);
}

}  // namespace skip
