/*
 * Holds the parts of the saved progress that need more than a plain value: records with a song,
 * place or shop id in their key, and the hooks that run when certain values are read or written.
 * The hooks are static and reach their object through gameState().
 */
#include "data/state/SavedProgress.h"

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "shell/core/GameUtil.h"
#include "shell/core/Reports.h"
#include "shell/util/Format.h"

namespace skip {
namespace {

constexpr int kMenuSong = 1007;

// Makes a short-lived Saved on a key such as "DailySongPlayed_12"; assigning to it or reading from
// it works on the record of that key.
Saved<int> OfSong(const char* value, int songId, int fallback) {
  return Saved<int>(FormatText("{0}_{1}", value, songId), fallback);
}
Saved<int> FreeSong(int place) { return Saved<int>(FormatText("BackFreeSongList{0}", place), 0); }
Saved<int> SkinProgress(int shopId) {
  return Saved<int>(FormatText("{0}_ShopSkinUnlockProgress", shopId), 0);
}

// Whole days since the epoch. A stored day stops matching when the next one begins, so the daily
// marks lapse without being cleared.
int Today() {
  using namespace std::chrono;
  return static_cast<int>(floor<days>(Now()).time_since_epoch().count());
}

int Next(int index) { return (index + 1) % 3; }

}  // namespace

// Tells of a first song that is over before it has begun. No screen leads there: whoever plays
// it stands at 2.
std::optional<int> SavedProgress::WriteNeedTutorial(int assigned) {
  if (assigned == 0 && gameState().NeedTutorial == 1)
    Reports::Event("finish_level", {{"level", "tutorial"}});
  return assigned;
}

std::vector<int> SavedProgress::BackFreeSongList() const {
  std::vector<int> songs;
  for (int place = 1; place <= 3; ++place)
    if (const int id = FreeSong(place); id > 0 && SongTable::Instance().ContainsItem(id))
      songs.push_back(id);
  return songs;
}
void SavedProgress::SetBackFreeSongList(const std::vector<int>& songIds) {
  // Places count from 1, the vector from 0. A list of fewer than three makes at() throw, after the
  // earlier places have been written.
  for (int place = 1; place <= 3; ++place) FreeSong(place) = songIds.at(place - 1);
}

int SavedProgress::ReadLastSong(int stored) {
  const SongTable& songs = SongTable::Instance();
  // With an empty catalogue there is no first song to take, so the stored id stays.
  if (songs.ContainsItem(stored) || songs.GetAllCount() == 0) return stored;
  gameState().LastPlaySongId = songs.GetAllItem().front()->SongId;
  // A plain read would run this hook again; Stored() is used instead.
  return gameState().LastPlaySongId.Stored();
}
std::optional<int> SavedProgress::WriteLastSong(int assigned) {
  Reports::UserProperty("last_Song_id", NumberText(assigned));
  return assigned;
}

int SavedProgress::mBackgroundId() {
  // This getter also writes: an id below 1 is replaced for every later reader too.
  if (LastPlaySongId < 1) LastPlaySongId = kMenuSong;
  return LastPlaySongId;
}

void SavedProgress::SetUnlockAndPlayedSongID(int songid) {
  OfSong("UnlockAndPlayed", songid, -1) = songid;
}
int SavedProgress::GetUnlockAndPlayedSongID(int songid) const {
  return OfSong("UnlockAndPlayed", songid, -1);
}
void SavedProgress::SetDailySongPlayed(int songid) {
  OfSong("DailySongPlayed", songid, -1) = Today();
}
bool SavedProgress::DailyFreeSongIsPlayed(int songid) const {
  return OfSong("DailySongPlayed", songid, -1) == Today();
}
void SavedProgress::SetShopSkinUnlockProgress(int shopid) { SkinProgress(shopid) += 1; }
int SavedProgress::GetShopSKinUnlockProgress(int shopid) const { return SkinProgress(shopid); }

bool SavedProgress::isDailyFreeSong(int songid) const {
  // The two ids stay saved after their day is over; the date check is what ends the offer.
  return DailyFreeSongID >= 0 && (songid == DailyFreeSongID || songid == DailyFreeSongID2) &&
         !GameUtil::IsNewerDay(Now(), DailyFreeSongTime);
}

int SavedProgress::TurnPushId(int stored) {
  // Saves the following index but returns the present one: a stored 2 is returned as 2 and leaves
  // 0. Even a read just to look moves it on.
  gameState().DailyPushID = Next(stored);
  return stored;
}
int SavedProgress::TurnPushContentId(int stored) {
  gameState().DailyPushContentID = Next(stored);
  return stored;
}

}  // namespace skip
