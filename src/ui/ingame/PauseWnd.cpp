/*
 * Holds the two windows of a halted song. PauseWnd offers buttons and answers with a message,
 * LevelResume to go on or LevelGameOverDirectly to leave, while TouchResumeWnd halts the song
 * itself when it is created and hands it back at the first touch. Opening PauseWnd closes
 * TouchResumeWnd, so the two do not compete for the same finger.
 */
#include "ui/ingame/PauseWnd.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Messages.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "ui/ingame/TutorialWnd.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

class GuideWnd;
class LoadingWnd;
class PrepareWnd;

static const RegisteredWindow<PauseWnd> registered{"PauseWnd"};
static const RegisteredWindow<TouchResumeWnd> registeredTouch{"TouchResumeWnd"};

void PauseWnd::OnCreate() {
  WinStyle = WindowStyle::BackgroundBlur;
  GameFlow::Close<TouchResumeWnd>();  // a finger alone no longer goes on
  OnClick("continue", [this] { OnContinue(); });
  OnClick("back", [this] { OnBack(); });
  AnalyticHelper::QVSongEvent(AnalyticsEventId::show_SongListWnd, gameState().playSong->SongId);
}

void PauseWnd::OnContinue() {
  AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_pause_continue, gameState().playSong->SongId);
  Close();
  engine().messages->Send(MessageNames::LevelResume);
}

void PauseWnd::OnBack() {
  Close();
  // In the tutorial the song is stopped directly and the player is led to the first song's panel;
  // the return keeps LevelGameOverDirectly from being sent as well.
  if (gameState().InTutorial()) {
    GameScene::Instance()->StopPlay();
    AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_pause_tutorial_back);
    GameFlow::OpenWnd<TutorialWnd>([] { TutorialWnd::Instance().ShowFirstSongPanel(); });
    return;
  }
  engine().messages->Send(MessageNames::LevelGameOverDirectly);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_pause_back);
}

void TouchResumeWnd::OnCreate() {
  GameFlow::Hide<LoadingWnd>();
  GameFlow::Close<GuideWnd>();
  GameFlow::Close<PrepareWnd>();
  if (GameScene* song = GameScene::Instance()) song->PauseGame();
  // Reacts to the finger going down, not to a full click, so the player can hold on and steer from
  // that same touch.
  EventTriggerListener::Get(Need("lake")).onPointerDown = [this](const PointerEvent&) {
    OnTouchResume();
  };
}

void TouchResumeWnd::OnTouchResume() {
  Close();
  if (GameScene* song = GameScene::Instance()) song->CloseCountDown();
}

}  // namespace skip
