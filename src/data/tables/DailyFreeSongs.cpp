/*
 * Keeps a pair of free songs for the day in the game state and places it in the song list. The
 * first call on a new day moves the old pair to yesterday's fields and clears today's; a draw then
 * fills them, and later calls look the pair up by id. If one of its songs is gone from the
 * catalogue, a new pair is drawn the same day.
 */
#include "data/tables/DailyFreeSongs.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "shell/core/GameUtil.h"
#include "shell/util/CommonUtil.h"

namespace skip::DailyFreeSongs {
namespace {

constexpr std::size_t kPool = 10;   // closed songs to draw from, if there are as many
constexpr std::size_t kFewest = 4;  // yesterday's two and today's
constexpr std::size_t kPlaces[] = {3, 6};

bool Holds(const SongList& songs, int id) {
  return std::ranges::any_of(songs, [id](const SongRef& song) { return song->SongId == id; });
}

SongList Candidates() {
  const SongList all = SongTable::Instance().GetAllItem();
  SongList songs;
  // The first pass takes all closed recommended songs, without a limit; the second fills up with
  // others to kPool. Three recommended ones leave room for seven more, twelve leave none.
  for (const bool recommended : {true, false})
    for (const SongRef& song : all) {
      if (!recommended && songs.size() >= kPool) return songs;
      if ((song->Recommend == 1) == recommended && !song->IsOpen() &&
          song->LockType() != SongLockType::OPEN && !Holds(songs, song->SongId))
        songs.push_back(song);
    }
  return songs;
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
  GameState& state = gameState();
  if (!GameUtil::IsNewerDay(Now(), state.FirstOpenDate)) return {};
  if (GameUtil::IsNewerDay(Now(), state.DailyFreeSongTime)) {
    state.DailyFreeSongTime = Now();
    state.LastDayDailyFreeSongID = state.DailyFreeSongID;
    state.LastDayDailyFreeSongID2 = state.DailyFreeSongID2;
    state.DailyFreeSongID = state.DailyFreeSongID2 = -1;
  }
  if (SongList chosen = Chosen(); !chosen.empty()) return chosen;

  SongList candidates = Candidates();
  // Ids in the list are unique, so removing yesterday's pair costs at most two songs and leaves
  // the two needed below. When this returns empty, today's ids stay -1 and the next call tries
  // again.
  if (candidates.size() < kFewest) return {};
  std::erase_if(candidates, [&](const SongRef& song) {
    return song->SongId == state.LastDayDailyFreeSongID ||
           song->SongId == state.LastDayDailyFreeSongID2;
  });
  const SongList chosen = CommonUtil::GetRandomArr(std::move(candidates), 2);
  const SongRef first = chosen[0], second = chosen[1];
  state.DailyFreeSongID = first->SongId;
  state.DailyFreeSongID2 = second->SongId;
  // With no earlier pair, today's also counts as yesterday's, so a second draw on the same day
  // cannot pick it again.
  if (state.LastDayDailyFreeSongID < 0) {
    state.LastDayDailyFreeSongID = first->SongId;
    state.LastDayDailyFreeSongID2 = second->SongId;
  }
  return chosen;
}

void SetSongListData(SongList& datas) {
  const SongList free = GetDailyFreeSongData();
  // Taken out first, so that no song appears twice and the places count without them. Inserting at
  // 3 before 6 keeps the first from being shifted; in a shorter list they go to the end.
  for (const SongRef& song : free) std::erase(datas, song);
  for (std::size_t i = 0; i < free.size(); ++i)
    datas.insert(datas.begin() + static_cast<int>(std::min(kPlaces[i], datas.size())), free[i]);
}

}  // namespace skip::DailyFreeSongs
