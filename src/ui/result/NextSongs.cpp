#include "ui/result/NextSongs.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/DailyFreeSongs.h"
#include "hub/SongFlow.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/loaders/ChartLoader.h"
#include "shell/doors/Adverts.h"

namespace skip::NextSongs {

namespace {

constexpr std::size_t recommendCount = 20;

bool NeedsOpening(const SongRef& song) { return song->LockType() != SongLockType::OPEN; }
bool Locked(const SongRef& song) { return IsLocked(*song); }

void InsertDailyFreeSong(SongList& songs) {
  DailyFreeSongs::SetSongData();  // the day may have changed during the song
  std::size_t place = 1;
  for (const int id : {gameState().DailyFreeSongID.Get(), gameState().DailyFreeSongID2.Get()}) {
    const SongRef song = id < 0 ? nullptr : SongTable::Instance().GetSongBySongId(id);
    if (!song || gameState().DailyFreeSongIsPlayed(id)) continue;
    songs.insert(songs.begin() + static_cast<std::ptrdiff_t>(std::min(place, songs.size())), song);
    place = 5;
  }
}

}  // namespace

bool IsLocked(const SongData& song) {
  return song.IsUnLock() == 0 && song.LockType() != SongLockType::OPEN;
}

SongRef GetNextSongData() {
  SongList songs = SongTable::Instance().GetAllItem();
  if (!adverts().AreOffered()) std::erase_if(songs, Locked);  // nothing could open them here
  if (songs.empty()) return nullptr;
  const SongRef fresh = GameFlow::GetNextUnlockMusic2();
  if (gameState().GetUnlockAndPlayedSongID(fresh->SongId) < 0) return fresh;
  const auto locked = std::ranges::find_if(songs, Locked);
  if (locked != songs.end()) return *locked;

  Saved<int>& turn = gameState().GetShouldPlaySongID;
  if (turn >= static_cast<int>(songs.size())) turn = 0;
  const SongRef next = songs[static_cast<std::size_t>(turn.Get())];
  turn += 1;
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
  const auto add = [&result](auto first, auto last, auto wanted) {
    for (; first != last && result.size() < recommendCount; ++first)
      if (wanted(*first) && std::ranges::find(result, *first) == result.end())
        result.push_back(*first);
  };

  auto start = static_cast<std::size_t>(state.ShowRecommendListCount * state.ListInterval);
  if (start >= recommended.size())
    start = static_cast<std::size_t>(state.ShowRecommendListCount = 0);
  const auto closed = [&](const SongRef& song) {
    return Locked(song) && !state.isDailyFreeSong(song->SongId);
  };
  add(recommended.begin() + static_cast<std::ptrdiff_t>(start), recommended.end(), closed);
  add(recommended.begin(), recommended.end(),
      [](const SongRef& song) { return song->IsUnLock() == 1 && NeedsOpening(song); });
  add(all.begin(), all.end(),
      [&](const SongRef& song) { return song->Recommend != 1 && closed(song); });
  add(all.begin(), all.end(), [](const SongRef& song) { return song->IsUnLock() == 1; });
  add(all.begin(), all.end(), closed);  // those before the place where it began
  state.ShowRecommendListCount += 1;

  InsertDailyFreeSong(result);
  return result;
}

}  // namespace skip::NextSongs
