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
#include "ui/ingame/InGamePanel.h"

namespace skip {

class PauseWnd;

namespace {
constexpr float kHintUntil = 0.1f;  // of the song
}

void InGamePanel::ShowPauseButton(bool shown) { pauseBtn->SetActive(shown); }

void InGamePanel::PauseEvent() {
  countDown.Stop();
  countDownPanel->SetActive(false);
  UpPausePanel->SetActive(false);
  RunTuning::Instance().IsPauseBtn = true;
  ShowPauseButton(false);
  scoreText->object().SetActive(false);
  AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_pause, gameState().playSong->SongId);
  GameFlow::OpenWnd<PauseWnd>();
  if (GameScene* song = GameScene::Instance()) song->PauseGame();
}

void InGamePanel::OnResume() {
  countDown.Stop();
  countDown = Run(ShowCountDown());
  scoreText->object().SetActive(true);
  UpPauseEvent();
}

Sequence InGamePanel::ShowCountDown() {
  countDownPanel->SetActive(true);
  for (const char* label : {"3", "2", "1"}) {
    countDownText->SetText(label);
    co_await Seconds{1};
  }
  RunTuning::Instance().IsPauseBtn = false;
  countDownPanel->SetActive(false);
}

void InGamePanel::UpPauseEvent() { UpPausePanel->SetActive(true); }

void InGamePanel::OnFrame() {
  if (lastProgress > kHintUntil)
    UpPausePanel->SetActive(false);
  else if (PlayStats::Instance().lifeNum > 0 && !RunTuning::Instance().IsPauseBtn)
    UpPausePanel->SetActive(!engine().input->PrimaryHeld());
}

}  // namespace skip
