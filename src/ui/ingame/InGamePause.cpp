// The display's part in a pause: the button, the count-down back into the song,
// and the hint that the pebble follows a finger.

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Object.h"
#include "engine/ui/Text.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/debug/DebugSettings.h"
#include "ui/ingame/InGamePanel.h"
#include "ui/ingame/PauseWnd.h"
#include "ui/ingame/TutorialWnd.h"

namespace skip {

namespace {
constexpr float kHintUntil = 0.1f;  // of the song
constexpr float kGrip = 0.25f;      // seconds in which a finger takes another one
}  // namespace

void InGamePanel::ShowPauseButton(bool shown) { pauseBtn->SetActive(shown); }

void InGamePanel::PauseEvent() {
  GameScene* song = GameScene::Instance();
  if (!song || song->isEnd() || !gameState().gameStart) return;
  ShowCountDown(0);
  RunTuning::Instance().IsPauseBtn = true;
  ShowPauseButton(false);
  scoreText->object().SetActive(false);
  AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_pause, gameState().playSong->SongId);
  GameFlow::OpenWnd<PauseWnd>();
  song->PauseGame();
}

void InGamePanel::ShowCountDown(int seconds) {
  RunTuning::Instance().IsPauseBtn = seconds > 0;
  scoreText->object().SetActive(true);
  countDownPanel->SetActive(seconds > 0);
  CloseCountDown->SetActive(seconds > 0);
  countDownText->SetText(std::to_string(seconds));
}

// At the beginning of a song the pebble tells that it wants a finger, and in the lesson ever since
// it has fallen. Escape leads out of the count-down, too, where the pause button has given way to
// the one that goes on.
void InGamePanel::OnFrame() {
  // Not in the frame in which Escape has begun the count-down.
  const bool counts = countDownPanel->ActiveSelf();
  if (std::exchange(counted, counts) && counts && engine().input->KeyDown("Escape")) PauseEvent();
  auto* hints = TutorialWnd::GetWindow();
  const bool sunk = PlayStats::Instance().lifeNum <= 0;
  fell = fell || sunk;
  const bool waits = (RunTuning::Instance().IsPauseBtn && !countDownPanel->ActiveSelf()) ||
                     TouchResumeWnd::Exist();  // which asks for the finger itself
  const bool learns = lastProgress <= kHintUntil || (fell && gameState().InTutorial());
  const GameScene* song = GameScene::Instance();
  const bool ended = song && song->isEnd();
  const bool asks = learns && !sunk && !waits && !ended &&
                    !DebugSettings::Instance().isCheatInGame && !(hints && hints->ShowsMissTips());
  UpPausePanel->SetActive(MissesFinger() && asks);
  if (hints) hints->Hush(UpPausePanel->ActiveSelf() || waits || sunk);  // no moment for good advice
}

// Another grip is no reason to ask for a finger, and a short tap none to stop.
bool InGamePanel::MissesFinger() {
  const float passed = engine().clock.FrameTime();
  fingerGone += engine().input->Touches().empty() ? passed : -passed;
  fingerGone = std::clamp(fingerGone, 0.0f, kGrip);
  return fingerGone == kGrip || (fingerGone > 0 && UpPausePanel->ActiveSelf());
}

}  // namespace skip
