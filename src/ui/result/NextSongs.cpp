/*
 * Picks the song to offer after a result, and builds the list of recommendations. Both draw on the
 * daily free songs not yet played and on counters kept in GameState, so a call can change what the
 * next one returns.
 */
#include "ui/result/NextSongs.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/DailyFreeSongs.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/loaders/ChartLoader.h"
#include "shell/doors/Adverts.h"
#include "shell/util/MathUtil.h"

namespace skip::NextSongs {

namespace {

constexpr std::size_t recommendCount = 20;

bool Closed(const SongRef& song) { return !song->IsOpen(); }

// The two songs of the day that have not been played yet.
SongList FreshFreeSongs() {
  const GameState& state = gameState();
  SongList songs;
  // An id the table does not know is skipped, as is a song whose access is not FreeToday.
  for (const int id : {state.DailyFreeSongID.Get(), state.DailyFreeSongID2.Get()})
    if (const SongRef song = SongTable::Instance().GetItem(id);
        song && song->Access() == SongAccess::FreeToday && !state.DailyFreeSongIsPlayed(id))
      songs.push_back(song);
  return songs;
}

}  // namespace

SongRef GetNextSongData(const SongData& ended) {
  DailyFreeSongs::GetDailyFreeSongData();  // the day may have changed during the song
  SongList songs = SongTable::Instance().GetAllItem();
  std::erase_if(songs, [&](const SongRef& song) {
    return song->SongId == ended.SongId ||
           (Closed(song) && !adverts().AreOffered());  // nothing could open it here
  });
  // This can be the very song that has just ended, when no other is left to offer.
  if (songs.empty()) return SongTable::Instance().GetFirstSong();
  for (const SongRef& song : FreshFreeSongs())
    if (song->SongId != ended.SongId) return song;
  SongList fresh = songs;
  std::erase_if(fresh, [](const SongRef& song) {
    return gameState().GetUnlockAndPlayedSongID(song->SongId) >= 0;
  });
  // Stable, so table order holds within both halves: closed A, open B, closed C, open D become B,
  // D, A, C, and B is chosen.
  std::ranges::stable_partition(fresh, [](const SongRef& song) { return song->IsOpen(); });
  if (!fresh.empty()) return fresh.front();

  // The turn counts places among all songs: those left out differ from result to result.
  const SongList all = SongTable::Instance().GetAllItem();
  Saved<int>& turn = gameState().GetShouldPlaySongID;
  SongRef next;
  // With 5 songs and turn at 4, place 4 is tried and turn becomes 5, which wraps to 0 the next
  // time. The loop ends because songs is not empty and comes from the same table.
  do {
    const int place = MathUtil::Mod(turn, static_cast<int>(all.size()));
    next = all[static_cast<std::size_t>(place)];
    turn = place + 1;
  } while (std::ranges::find(songs, next) == songs.end());
  return next;
}

void Predown(const SongData& song) {
  if (song.SongId < 0) return;
  ChartLoader::Instance().Predown(song.Note);
  AudioClipLoader::Instance().Predown(song.File);
}

SongList GetRecommendedSongList3() {
  GameState& state = gameState();
  const SongList all = SongTable::Instance().GetAllItem();
  const SongList recommended = SongTable::Instance().GetAllRecommendItem();
  SongList result;
  // Appends in order, skips what is already listed and stops at 20, so the earlier calls below
  // have priority.
  const auto add = [&result](auto first, auto last, auto wanted) {
    for (; first != last && result.size() < recommendCount; ++first)
      if (wanted(*first) && std::ranges::find(result, *first) == result.end())
        result.push_back(*first);
  };

  auto start = static_cast<std::size_t>(state.ShowRecommendListCount * state.ListInterval);
  // With an interval of 10 and 35 recommended songs the starts are 0, 10, 20 and 30; the next, 40,
  // sets the stored count back to 0. Without this, begin() + start could pass the end.
  if (start >= recommended.size())
    start = static_cast<std::size_t>(state.ShowRecommendListCount = 0);
  const auto owned = [](const SongRef& song) { return song->Access() == SongAccess::Owned; };
  add(recommended.begin() + static_cast<std::ptrdiff_t>(start), recommended.end(), Closed);
  add(recommended.begin(), recommended.end(),
      [&](const SongRef& song) { return owned(song) && song->LockType() != SongLockType::OPEN; });
  add(all.begin(), all.end(),
      [](const SongRef& song) { return song->Recommend != 1 && Closed(song); });
  add(all.begin(), all.end(), owned);
  add(all.begin(), all.end(), Closed);  // those before the place where it began
  state.ShowRecommendListCount += 1;

  std::size_t place = 1;
  for (const SongRef& song : FreshFreeSongs()) {
    // Added after the cap, so 20 songs can become 22. The first goes to index 1 and the second to
    // 5, or to the end of a shorter list.
    result.insert(result.begin() + static_cast<std::ptrdiff_t>(std::min(place, result.size())),
                  song);
    place = 5;
  }
  return result;
}

}  // namespace skip::NextSongs
