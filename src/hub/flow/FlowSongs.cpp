/*
 * Answers which song comes next, which are still closed, what the player's level opens and what is
 * left to win. The searches for a next song go through FirstBehind, which takes the catalogue in
 * the order of SortId and applies a different test for each question. Asking can change the state:
 * MayPlay opens songs whose lock is OPEN as the search meets them. Two commands try these answers
 * out.
 */
#include <algorithm>
#include <functional>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "hub/GameFlow.h"
#include "hub/SongFlow.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "shell/util/DateTime.h"

namespace skip::GameFlow {
namespace {

// Not a mere question: a song with the lock OPEN is marked as unlocked before it is asked whether
// it is open.
bool MayPlay(const SongRef& song) {
  if (song->LockType() == SongLockType::OPEN) song->SetIsUnLock(1);
  return song->IsOpen();
}

template <class Wanted>
SongRef FirstBehind(int sortId, Wanted wanted) {
  SongList songs = SongTable::Instance().GetAllItem();
  // Rows of a server may stand anywhere.
  std::ranges::stable_sort(songs, {}, [](const SongRef& song) { return song->SortId; });
  // The place is compared first, so songs at or before it never reach the test and are not opened
  // by it.
  return FirstRow(songs,
                  [&](const SongRef& song) { return song->SortId > sortId && wanted(song); });
}

std::string NameOf(const SongRef& song) { return song ? song->Name : "none"; }

const RegisteredCommand today{102, "today", [] {
                                if (const int id = GetSongConfig()->GetDailySong(GetWeekDay()))
                                  QuickPlay(id);
                              }};
const RegisteredCommand ahead{
    103, "ahead", [] {
      const int here = gameState().playSong ? gameState().playSong->SortId : 0;
      GameLog::Error("Ahead: {0}. To play: {1}, never played {2}. Closed: {3}. To win: {4}",
                     NameOf(GetNextMusic(gameState().playSong)),
                     NameOf(GetNextUnlockMusicById(here)), NameOf(GetNextUnlockMusic2()),
                     NameOf(GetNextNotUnlockMusicById(here)), GetSettlementRewardId());
      GameLog::Error("The level opens group {0} and {1} songs more", GetUnlockLevel(),
                     IsNeedShowLevelUp(gameState().mAccount->Level).size());
    }};

}  // namespace

SongRef GetNextMusic(const SongRef& after) {
  return FirstBehind(after ? after->SortId : 0, [](const SongRef&) { return true; });
}

SongRef GetNextUnlockMusic(const SongRef& after) {
  // Without a song the search starts behind place 1, not 0 as in GetNextMusic.
  const SongRef next = FirstBehind(after ? after->SortId : 1, MayPlay);
  return next ? next : SongTable::Instance().GetFirstSong();
}

SongRef GetNextUnlockMusicById(int sortId) {
  // A song with the lock OPEN goes before a nearer one: behind 4, such a song at 7 is chosen over
  // another playable one at 5.
  const SongRef byLevel = FirstBehind(
      sortId, [](const SongRef& song) { return song->LockType() == SongLockType::OPEN; });
  return byLevel && MayPlay(byLevel) ? byLevel : FirstBehind(sortId, MayPlay);
}

// Songs that MayPlay can open are opened and passed over, so they are not reported as closed.
SongRef GetNextNotUnlockMusicById(int sortId) { return FirstBehind(sortId, std::not_fn(MayPlay)); }

SongRef GetNextUnlockMusic2() {
  const SongRef next = FirstBehind(0, [](const SongRef& song) {
    // Played songs are sorted out first, so MayPlay opens none of them here.
    return gameState().GetUnlockAndPlayedSongID(song->SongId) < 0 && MayPlay(song);
  });
  return next ? next : GetNextUnlockMusic(gameState().playSong);
}

SongList MoveFeaturedSongFirst(SongList datas) {
  constexpr int kFeatured = 1243;
  const auto featured = std::ranges::find(datas, kFeatured, &SongData::SongId);
  // The others keep their order: A, B, F, C becomes F, A, B, C. Without the featured song only the
  // numbering is done.
  if (featured != datas.end()) std::rotate(datas.begin(), featured, featured + 1);
  // SortId is also what FirstBehind goes by, so new numbers can change which song comes next.
  for (int place = 0; const SongRef& song : datas) song->SortId = ++place;
  return datas;
}

int GetUnlockLevel() {
  int group = 1;
  // The last fitting row of the table decides, not the highest group; with none it stays 1.
  for (const SongRef& song : SongTable::Instance().GetAllItem())
    if (song->Opens() == SongLockType::OPEN && song->GetUnlockNum(0) <= gameState().mAccount->Level)
      group = song->Level;
  return group;
}

SongList IsNeedShowLevelUp(int level) {
  SongList songs = SongTable::Instance().GetAllItem();
  std::erase_if(songs, [level](const SongRef& song) {
    const int wanted = song->GetUnlockNum(0);
    // A wanted level of 0 is left out, as such a song does not wait for a level.
    return song->Opens() != SongLockType::OPEN || wanted == 0 || wanted > level ||
           song->IsUnLock() == 1;
  });
  return songs;
}

int GetSettlementRewardId() {
  // The order matters: 4004 is offered only once 4013 is unlocked or not in the table.
  for (const int id : {4013, 4004}) {
    const WeaponRef pebble = WeaponTable::Instance().GetItem(id);
    if (pebble && pebble->IsUnlock() != 1) return id;
  }
  const SongRef song = GetNextNotUnlockMusicById(1);
  return song ? song->SongId : -1;
}

int GetWeekDay() {
  using namespace std::chrono;
  // A weekday is made from whole days, hence the floor; Saturday gives 6.
  return static_cast<int>(weekday(floor<days>(Now())).c_encoding());
}

Held<SongConfig> GetSongConfig() {
  return SongConfigTable::Instance().GetItem(gameState().Language);
}

}  // namespace skip::GameFlow
