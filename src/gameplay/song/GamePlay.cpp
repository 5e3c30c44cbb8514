// The song while it runs: its start, its clock, pause and resume.

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "data/state/GameState.h"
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

namespace skip {

class InGameWnd;

namespace {
constexpr int kCountDown = 3;      // seconds
constexpr float kApart = 0.05f;    // that far, music and road no longer sound together
constexpr float kFarApart = 0.2f;  // too far for the clock to make up for
constexpr float kTogether = 0.01f;
constexpr int kFramesApart = 10;  // one alone may be a long frame
constexpr float kFaster = 50;     // of what passes beside the road, in the second lap
}  // namespace

void GameScene::OnPlayGame() {
  GameFlow::OpenWnd<InGameWnd>();
  unsettled = gameState().playSong;
  PlayStats::Instance().way = PlayStats::WayToPlay();
  Enter(Stage::Resting);
  starting = Run(Play());
}

Sequence GameScene::Play() {
  // A negative delay lets the music lead: the clock then begins below 0.
  mPassedTime = std::min(MusicDelay(), 0.0f);
  mRoadGame->jumpToNext();
  // Clock and music start in a sequence, which comes after the frame's clock
  // has moved: from the next frame on both have run for the same time.
  co_await NextFrame{};
  Go();
  PlayStats::Instance().ModifyScore(0);
  co_await NextFrame{};
  engine().messages->Send(MessageNames::LevelActivePauseBtn, true);
  engine().messages->Send(MessageNames::LevelActiveFeverIcon);
}

float GameScene::MusicDelay() { return static_cast<float>(gameState().MusicDelayTime) / 1000; }

void GameScene::SetPace(float factor) {
  pace = factor;
  catchingUp = 1;
  if (!IsPlaying()) return;
  engine().clock.SetTimeScale(pace);
  GameFlow::SetMusicSpeed(pace);
}

void GameScene::Go() {
  Enter(Stage::Playing);
  SetPace(pace);
  music.Stop();
  music = Run(StartMusic());
}

Sequence GameScene::StartMusic() {
  const float delay = MusicDelay();
  co_await Until{[this, delay] { return ChartTime() >= delay; }};
  SongMusic::Play(static_cast<float>(MusicTime()) - delay);
  GameFlow::SetMusicSpeed(pace);
}

void GameScene::OnFrame() {
  if (!IsPlaying()) return;
  mPassedTime += engine().clock.FrameTime();
  sounds.Play();
  KeepMusicInStep();
  FireColorEvents();
  if (laps.size() > 1 && mPassedTime >= laps.front().end) BeginLap();
  if (!endEventSent && mPassedTime >= GetEndPointTime()) {
    endEventSent = true;
    EventBus::Publish(EventNames::DogAnimator, "end");
  }
}

// A sound card that was silent for a moment, or a game that stood still, parts them.
void GameScene::KeepMusicInStep() {
  const std::optional<float> heard = music.Running() ? std::nullopt : SongMusic::Second();
  const double due = MusicTime() - MusicDelay();
  const float ahead = heard ? static_cast<float>(due) - *heard : 0;
  const bool apart = std::abs(ahead) > kApart;
  if (heard && !apart) inStep = true;
  framesApart = apart ? framesApart + 1 : 0;
  ProcessMusicError(ahead);
  // Starts the music anew, which is heard: only once until both have been in step again.
  if (framesApart < kFramesApart || std::abs(ahead) < kFarApart || !std::exchange(inStep, false))
    return;
  SongMusic::Play(static_cast<float>(due));
  GameFlow::SetMusicSpeed(pace);
}

// A little is made up for by the clock, which nobody sees, while a music that jumps is heard.
void GameScene::ProcessMusicError(float ahead) {
  const bool little = inStep && std::abs(ahead) < kFarApart;
  float now = catchingUp;
  if (!little || std::abs(ahead) < kTogether)
    now = 1;
  else if (framesApart >= kFramesApart)
    now = ahead > 0 ? 0.9f : 1.1f;
  if (std::exchange(catchingUp, now) != now) engine().clock.SetTimeScale(pace * now);
}

void GameScene::BeginLap() {
  laps.pop_front();
  if (mode == SongMode::Cups) PlayStats::Instance().ChangeSpeed(kFaster);
  SongMusic::FadeOut();
  music.Stop();
  music = Run(StartMusic());
  engine().messages->Send(MessageNames::LevelRoundTransition, laps.front().round + 1);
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
    EventBus::Publish(EventNames::ChangeAnima, event.Speed);
  }
}

// The clock stands, and whatever was about to set it or the music going does not come. The
// next music may be another one.
void GameScene::Halt(Stage next) {
  Enter(next);
  engine().clock.SetTimeScale(1);
  GameFlow::ResetMusicSpeed();
  for (SequenceHandle* coming : {&starting, &music, &resuming}) coming->Stop();
}

void GameScene::PauseGame() {
  Halt(HasFallen() ? Stage::Fallen : isEnd() ? Stage::Over : Stage::Resting);
  if (!musicFades) SongMusic::Stop();
}

// Nobody plays in a window that has gone, or behind another one.
void GameScene::OnPause(bool paused) {
  if (paused) LookAway();
}
void GameScene::OnFocus(bool focused) {
  if (!focused) LookAway();
}
void GameScene::LookAway() {
  if (IsPlaying() || starting.Running() || resuming.Running()) songScreens().PauseEvent();
}

void GameScene::OnResumeGame() {
  resuming.Stop();
  resuming = Run(Resume(kCountDown));
}

void GameScene::CloseCountDown() {
  resuming.Stop();
  resuming = Run(Resume(0));
}

Sequence GameScene::Resume(int seconds) {
  BallCtrl::Instance().OnReviveAction.Tell();
  for (int left = seconds; left > 0; --left) {
    engine().messages->Send(MessageNames::LevelCountDown, left);
    co_await Seconds{1};
  }
  engine().messages->Send(MessageNames::LevelCountDown, 0);
  Go();
  engine().messages->Send(MessageNames::LevelActivePauseBtn, true);
  // After a pause the pebble is still in the air; after a revive it rests on its stone.
  if (BallCtrl::Instance().IsFlying()) co_return;
  const float safe = RunTuning::Instance().SetInvincibleTime;
  Protect(safe);
  BallCtrl::Instance().ShowXuLi(safe);
  mRoadGame->ReviveGo();
}

}  // namespace skip
