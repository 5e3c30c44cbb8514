#include "data/tables/DailyFreeSongs.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "shell/core/GameUtil.h"

namespace skip::DailyFreeSongs {
namespace {

constexpr std::size_t kPool = 10;   // closed songs to draw from, if there are as many
constexpr std::size_t kFewest = 4;  // yesterday's two and today's
constexpr std::size_t kPlaces[] = {3, 6};

SongList Candidates() {
  const SongList all = SongTable::Instance().GetAllItem();
  SongList songs;
  for (const bool recommended : {true, false})
    for (const SongRef& song : all) {
      if (!recommended && songs.size() >= kPool) return songs;
      if ((song->Recommend == 1) == recommended && song->IsUnLock() != 1 &&
          song->LockType() != SongLockType::OPEN)
        songs.push_back(song);
    }
  return songs;
}

SongRef Draw(const SongList& candidates, std::vector<int>& excluded) {
  SongRef song;
  do song = candidates[engine().random.Below(static_cast<int>(candidates.size()))];
  while (std::ranges::find(excluded, song->SongId) != excluded.end());
  excluded.push_back(song->SongId);
  return song;
}

// None as soon as one of the two has left the catalogue.
SongList Chosen() {
  GameState& state = gameState();
  if (state.DailyFreeSongID <= 0) return {};
  const SongTable& songs = SongTable::Instance();
  SongList chosen{songs.GetSongBySongId(state.DailyFreeSongID),
                  songs.GetSongBySongId(state.DailyFreeSongID2)};
  return chosen[0] && chosen[1] ? chosen : SongList();
}

}  // namespace

SongList GetDailyFreeSongData() {
  const SongList candidates = Candidates();
  if (candidates.size() < kFewest) return {};

  GameState& state = gameState();
  if (GameUtil::IsNewerDay(Now(), state.DailyFreeSongTime)) {
    state.DailyFreeSongTime = Now();
    state.LastDayDailyFreeSongID = state.DailyFreeSongID;
    state.LastDayDailyFreeSongID2 = state.DailyFreeSongID2;
    state.DailyFreeSongID = state.DailyFreeSongID2 = -1;
  }
  if (SongList chosen = Chosen(); !chosen.empty()) return chosen;

  std::vector<int> excluded{state.LastDayDailyFreeSongID, state.LastDayDailyFreeSongID2};
  const SongRef first = Draw(candidates, excluded), second = Draw(candidates, excluded);
  state.DailyFreeSongID = first->SongId;
  state.DailyFreeSongID2 = second->SongId;
  if (state.LastDayDailyFreeSongID < 0) {
    state.LastDayDailyFreeSongID = first->SongId;
    state.LastDayDailyFreeSongID2 = second->SongId;
  }
  return {first, second};
}

void SetSongListData(SongList& datas) {
  const SongList free = GetDailyFreeSongData();
  for (const SongRef& song : free) std::erase(datas, song);
  for (std::size_t i = 0; i < free.size(); ++i)
    datas.insert(datas.begin() + static_cast<int>(std::min(kPlaces[i], datas.size())), free[i]);

  // By its id: a song can stand in the list twice.
  for (const SongRef& song : datas) {
    const bool isFree = std::ranges::any_of(
        free, [&](const SongRef& chosen) { return chosen->SongId == song->SongId; });
    song->IsDailyFreeSong() = isFree;
    if (!isFree && song->IsUnLock() != 1) song->ScoreNum() = 0;
  }
}

void SetSongData() {
  SongList all = SongTable::Instance().GetAllItem();
  SetSongListData(all);
}

}  // namespace skip::DailyFreeSongs
