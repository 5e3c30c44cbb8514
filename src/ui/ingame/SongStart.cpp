/*
 * Sets the chosen song going once the player has tapped. StartSong prepares the ball and the hard
 * mode flag, reports the start, and only then enables input and sends LevelStart, on which
 * InGameTutorialManager resets its hints. The song and the mode come from the game state, so both
 * must be chosen before the call.
 */
#include "ui/ingame/SongStart.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Messages.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/RunTuning.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

namespace {

// The events add up: a song in hard mode outside the tutorial sends its begin event, the one for
// hard mode, the two general ones with mode and scene, and finally start_play.
void ReportStart(const SongData& song, SongMode mode) {
  using enum AnalyticsEventId;
  AnalyticHelper::StartLevel(song.SongId);
  if (gameState().InTutorial()) {
    AnalyticHelper::QVFireEvent(gt_open);
    AnalyticHelper::QVFireEvent(btn_tutorial_taptoplay);
  } else {
    AnalyticHelper::QVSongEvent(btn_gamebegin_taptoplay, song.SongId, {}, true);
  }
  if (mode == SongMode::Hard) AnalyticHelper::QVSongEvent(btn_taptoplay_hard, song.SongId);
  if (mode == SongMode::Cups) AnalyticHelper::QVSongEvent(gt_start_play_endless, song.SongId);
  // Songs with a negative id are reported as custom ones in addition to the rest.
  if (song.SongId < 0) AnalyticHelper::QVSongEvent(Custom_song_play, song.SongId);
  for (const AnalyticsEventId event : {btn_gameready_taptoplay, gt_start_play})
    AnalyticHelper::QVSongEvent(event, song.SongId,
                                {{"mode", static_cast<int>(mode)}, {"scene", song.Scene}});

  ReportValues start = AnalyticDataHelper::About(song);
  start.emplace_back("type", gameState().GetSongType());
  start.emplace_back("mode", static_cast<int>(mode));
  AnalyticDataHelper::Track("start_play", std::move(start));
}

}  // namespace

void StartSong() {
  const SongData& song = *gameState().playSong;
  const SongMode mode = ChosenMode();
  BallCtrl::Instance().ShowTuoWei(true);
  if (mode == SongMode::Hard) song.hasHardModeToPlay() = 0;
  ReportStart(song, mode);
  // Sent before LevelStart, so input is already enabled when the listeners of the start are
  // called.
  engine().messages->Send(MessageNames::InputIsEnable, true);
  engine().messages->Send(MessageNames::LevelStart);
  RunTuning::Instance().IsPauseBtn = false;
  EventBus::Publish(EventNames::ResetAmount);
  EventBus::Publish(EventNames::PlayerAnimator, "start");
}

}  // namespace skip
