// The song while it runs: its start, its clock, pause and resume.

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Messages.h"
#include "gameplay/SongEffects.h"
#include "gameplay/SongScreens.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "gameplay/song/SongMusic.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

class InGameWnd;

namespace {
constexpr float kCountDown = 3;  // seconds, as the display counts
}

void GameScene::OnPlayGame() {
  GameFlow::OpenWnd<InGameWnd>();
  starting = Run(Play());
}

Sequence GameScene::Play() {
  // A negative delay lets the music lead: the clock then begins below 0.
  mPassedTime = std::min(MusicDelay(), 0.0f);
  isEnd = false;
  mRoadGame->jumpToNext();
  // Clock and music start in a sequence, which comes after the frame's clock
  // has moved: from the next frame on both have run for the same time.
  co_await NextFrame{};
  Go();
  PlayStats::Instance().ModifyScore(0, 0);
  co_await NextFrame{};
  engine().messages->Send(MessageNames::LevelActivePauseBtn, true);
  engine().messages->Send(MessageNames::LevelActiveFeverIcon);
}

float GameScene::MusicDelay() { return static_cast<float>(gameState().MusicDelayTime) / 1000; }

void GameScene::SetPace(float factor) {
  pace = factor;
  if (!IsPlaying) return;
  engine().clock.SetTimeScale(pace);
  GameFlow::SetMusicSpeed(pace);
}

void GameScene::Go() {
  IsPlaying = true;
  SetPace(pace);
  music.Stop();
  music = Run(StartMusic(MusicDelay()));
}

Sequence GameScene::StartMusic(float delay) {
  co_await Until{[this, delay] { return ChartTime() >= delay; }};
  SongMusic::Play(static_cast<float>(ChartTime() - delay));
  GameFlow::SetMusicSpeed(pace);
}

void GameScene::OnFrame() {
  engine().inPlay = IsPlaying;
  if (!IsPlaying) return;
  mPassedTime += engine().clock.FrameTime();
  FireColorEvents();
  if (laps.size() > 1 && mPassedTime >= laps.front().end) BeginLap();
  if (!endEventSent && mPassedTime >= GetEndPointTime()) {
    endEventSent = true;
    EventBus::Publish(EventNames::DogAnimator, "end");
  }
}

void GameScene::BeginLap() {
  laps.pop_front();
  SongMusic::FadeOut();
  music.Stop();
  music = Run(StartMusic(MusicDelay()));
  engine().messages->Send(MessageNames::LevelRoundTransition, laps.front().round);
}

void GameScene::FireColorEvents() {
  for (TimedSceneEvent& event : colorEvents) {
    if (event.fired || event.time >= mPassedTime) continue;
    event.fired = true;
    gameState().curSceneColor = event.index;
    if (mColorController) {
      mColorController->SetColor(event.index, true);
      mColorController->StartChangeColor(mColorController->currentColorId, event.index, true);
    }
    if (mode == SongMode::Crown) {
      RunTuning::Instance().EnemySpeed1 += 8 * DebugSettings::Instance().AddSpeed;
      songScreens().ShowSpeedUp();
    }
    EventBus::Publish(EventNames::ChangeAnima, event.Speed);
  }
}

void GameScene::PauseGame() {
  IsPlaying = false;
  engine().clock.SetTimeScale(1);
  for (SequenceHandle* coming : {&starting, &music, &resuming}) coming->Stop();
  if (!musicFades) SongMusic::Stop();
}

void GameScene::OnPause(bool paused) {
  if (paused && !isEnd) songScreens().PauseEvent();
}

void GameScene::OnFocus(bool focused) {
  // A first song that is left for good begins anew at the next start.
  GameState& state = gameState();
  if (state.FirstTutorial == (focused ? 1 : 2)) {
    state.NeedTutorial = focused ? 2 : 1;
    state.FirstTutorial = focused ? 2 : 1;
  }
}

void GameScene::OnResumeGame() {
  resuming.Stop();
  resuming = Run(Resume(kCountDown));
}

void GameScene::CloseCountDown() {
  resuming.Stop();
  resuming = Run(Resume(0));
}

Sequence GameScene::Resume(float seconds) {
  BallCtrl::Instance().OnReviveAction.Tell();
  co_await Seconds{seconds};
  Go();
  // After a revive the pebble rests on its stone; after a pause it is still in the air.
  if (!BallCtrl::Instance().IsFlying()) mRoadGame->ReviveGo();
  engine().messages->Send(MessageNames::LevelActivePauseBtn, true);
}

}  // namespace skip
