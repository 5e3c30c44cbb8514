/*
 * Carries out the choice of a song and moves through the flow of play, and names the kind of a
 * start for the statistics.
 */
#include "data/state/RunValues.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "shell/core/EventBus.h"
#include "shell/core/GameLog.h"

namespace skip {

void RunValues::SetPlaySong(Held<SongData> song) {
  GameLog::Debug("A song is chosen");
  playSong = std::move(song);
  // Each choice clears this, so a first song must be marked after the call.
  IsFirstSong = false;
  // What is won in it counts, also where no list has shown it yet.
  if (playSong && (playSong->LockType() == SongLockType::OPEN || playSong->IsEarned()))
    playSong->SetIsUnLock(1);
  if (playSong && playSong->Access() == SongAccess::FreeToday)
    gameState().SetDailySongPlayed(playSong->SongId);
  ForgetRevives();
}

void RunValues::ForgetRevives() {
  gameState().ShowReviveTimes = 0;
  NativeReviveTimes = 0;
}

void RunValues::SetGamesPos(PlayFlowPos place) {
  if (place == gamesPos) return;
  // Stored before the event goes out, so that listeners read the new place.
  gamesPos = place;
  EventBus::Publish(EventNames::GamePos);
}

std::string RunValues::GetSongType() {
  // Asking clears the mark: a second call for the same start no longer says "retry".
  if (std::exchange(isRetry, false)) return "retry";
  if (playSong->SongId < 0) return "own";
  return playSong->Access() == SongAccess::FreeToday ? "daily" : "normal";
}

}  // namespace skip
