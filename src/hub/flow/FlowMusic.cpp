/*
 * Passes music and sounds on to the resources, and keeps the list of song cards that hear of a
 * change. Starting or stopping music first ends an audition. The menu's music takes the same path
 * and adds a flag in the shared notes, which PlayMusic and StopMusic alone leave as it is.
 */
#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Schedule.h"
#include "hub/GameFlow.h"
#include "shell/core/GameLog.h"
#include "shell/doors/Resources.h"

namespace skip::GameFlow {
namespace {

using SongCards = std::vector<RefTo<ISongBehaviorListener>>;
SongCards& songCards() { return engine().Own<SongCards>(); }

}  // namespace

void PlayMusic(const std::string& file, bool loop, float startTime) {
  gameState().EndAudition();
  resources().PlayMusic(file, loop, startTime);
}

void PlayBackMusic() {
  const int id = gameState().mBackgroundId();
  const SongRef song = SongTable::Instance().GetItem(id);
  // Without a song the music that plays and the flag both stay as they are.
  if (!song) return GameLog::Warn("No music for the menu: there is no song {0}", id);
  PlayMusic(song->File, true, 0);
  notes().IsPlayBackMusic = true;
}

void StopMusic() {
  gameState().EndAudition();
  resources().StopMusic();
}

void StopBackMusic() {
  StopMusic();
  notes().IsPlayBackMusic = false;
}

void SetMusicSpeed(float speed) { resources().SetMusicSpeed(speed); }
void ResetMusicSpeed() { resources().SetMusicSpeed(1); }

void PlaySound(std::string_view name, Action onPlay, float volume) {
  resources().PlaySound(std::string(name), std::move(onPlay), volume, 0);
}

void PlaySound(std::string_view name, float delay, Action onPlay, float volume) {
  if (delay <= 0) return PlaySound(name, std::move(onPlay), volume);
  // The name is copied, because the text behind the view may be gone when the delay is over.
  engine().schedule->In(notes(), delay, [name = std::string(name), onPlay, volume] {
    PlaySound(name, onPlay, volume);
  });
}

void AddISong(RefTo<ISongBehaviorListener> card) {
  // Empty references are dropped whenever a card is added, and a card already listed is not added
  // twice, so it hears each change once.
  std::erase_if(songCards(), [](const auto& listed) { return !listed; });
  if (std::ranges::find(songCards(), card) == songCards().end()) songCards().push_back(card);
}

void RemoveISong(RefTo<ISongBehaviorListener> card) { std::erase(songCards(), card); }

void ChangeMusicNotes() {
  for (const auto& card : SongCards(songCards()))  // a card may leave the list meanwhile
    if (card) card.Get()->OnSongBehavior();
}

}  // namespace skip::GameFlow
