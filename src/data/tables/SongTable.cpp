/*
 * Picks the song table that suits the player and answers what the game asks of its rows. TableName
 * tries a forced name, then the countries, then the language, and LoadText falls back to the base
 * table when the chosen one has no text. The constructor groups the main list by level and by
 * unlock type once, while Where filters the rows anew on each call. The hot tab takes its list
 * from SongConfig under the same table name. Songs made by the player are built as loose rows from
 * their records.
 */
#include "data/tables/SongTable.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <numeric>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/PlaceNumbers.h"
#include "data/tables/PlayerSongRecord.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "shell/FixedKeys.h"
#include "shell/core/GameLog.h"
#include "shell/debug/DebugSettings.h"
#include "shell/util/Format.h"
#include "shell/util/MathUtil.h"

namespace skip {
namespace {

struct Region {
  std::string_view code, table;
};

constexpr std::array<std::string_view, 4> kHomeRegions{"FI", "SE", "NO", "DK"};
constexpr std::array<Region, 11> kRegions{{{"TH", "SongData_Thai"},
                                           {"ES", "SongData_Spanish"},
                                           {"SA", "SongData_Arabic"},
                                           {"BR", "SongData_Portuguese"},
                                           {"ID", "SongData_Indonesian"},
                                           {"VN", "SongData_Vietnamese"},
                                           {"RU", "SongData_Russian"},
                                           {"FR", "SongData_French"},
                                           {"JP", "SongData_EastAsian"},
                                           {"KR", "SongData_EastAsian"},
                                           {"TW", "SongData_EastAsian"}}};
constexpr std::array<Region, 11> kLanguages{{{"Thai", "SongData_Thai"},
                                             {"Vietnamese", "SongData_Vietnamese"},
                                             {"Russian", "SongData_Russian"},
                                             {"Spanish", "SongData_Spanish"},
                                             {"Portuguese", "SongData_Portuguese"},
                                             {"Arabic", "SongData_Arabic"},
                                             {"Indonesian", "SongData_Indonesian"},
                                             {"French", "SongData_French"},
                                             {"Korean", "SongData_EastAsian"},
                                             {"Japanese", "SongData_EastAsian"},
                                             {"ChineseTraditional", "SongData_EastAsian"}}};
constexpr std::string_view kUnknownRegion = "ZZ";

// An empty view means that no entry has the code, which TableName takes as a sign to try the next
// source.
template <std::size_t N>
std::string_view Find(const std::array<Region, N>& regions, std::string_view code) {
  for (const Region& region : regions)
    if (SameWord(region.code, code)) return region.table;
  return {};
}

// The table that the countries around the player ask for; empty: none of its own.
std::string_view TableByCountry(std::string_view baseTable) {
  const std::string device = SavedSettings::GetISOCountryCode();
  const std::string sim = SavedSettings::GetSimCountryCode();
  const std::string network = gameState().CountryCodeByIp;
  // One home country among the three codes is enough: a device set to SE gets the base table even
  // with a card from TH, and nothing below runs.
  for (const std::string& code : {device, sim, network})
    if (std::ranges::any_of(kHomeRegions, [&](auto home) { return SameWord(home, code); }))
      return baseTable;
  // A side effect of asking for the name, since TableName also runs for ISCopyTable and the hot
  // tab. It stands before the isOpenIPCheck test and so does not depend on it.
  if (SameWord(network, "RU")) gameState().IsPopWnd = false;
  if (!gameState().isOpenIPCheck) return {};
  GameLog::Debug("Countries by card and network: {0}, {1}", sim, network);
  // A known card country decides alone. With a card from US and a network in TH, the search for US
  // gives nothing and TableName goes on to the language.
  if (!sim.empty() && !SameWord(sim, kUnknownRegion)) return Find(kRegions, sim);
  return Find(kRegions, network);
}

bool IsLocked(const SongRef& song) { return !song->IsOpen(); }

}  // namespace

// With IpSim set, the countries are skipped. No match by country and the language Korean give
// SongData_EastAsian; a language that kLanguages lacks gives SongData_General.
std::string SongTable::TableName() {
  GameLog::Debug("The catalogue for the test group {0}", gameState().OtherChannel.Get());
  if (gameState().UseReloadSongDataTable) return gameState().ReloadSongDataTableName;
  std::string_view table;
  if (!DebugSettings::IpSim()) table = TableByCountry(kBaseTable);
  if (table.empty()) table = Find(kLanguages, gameState().SystemLanguage());
  return std::string(table.empty() ? "SongData_General" : table);
}

std::optional<std::string> SongTable::LoadText(const std::string& tableName,
                                               const TableParser::Source& source) {
  // The result is empty only when the source has neither the named table nor the base one.
  auto text = source(tableName);
  return text ? text : source(kBaseTable);
}

// The base class must hold the rows before this body runs. Songs of TabType 1 or 3 reach neither
// map, and a later change of Level or UnlockType does not move a song to another group.
SongTable::SongTable() {
  for (const SongRef& song : GetAllItem()) {
    mSongGroups[song->Level].push_back(song);
    mSongTypes[song->UnlockType].push_back(song);
  }
  // Only the level groups are put in order; the lists by type keep that of the table. The stable
  // sort leaves songs that ComesBefore ranks alike in table order.
  for (auto& [level, songs] : mSongGroups)
    std::stable_sort(songs.begin(), songs.end(), [](const SongRef& one, const SongRef& other) {
      return SongData::ComesBefore(*one, *other);
    });
}

template <class Wanted>
SongList SongTable::Where(Wanted wanted) const {
  SongList songs;
  std::copy_if(rows.begin(), rows.end(), std::back_inserter(songs), wanted);
  return songs;
}

SongList SongTable::GetAllItem() const {
  return Where([](const SongRef& song) { return song->TabType != 1 && song->TabType != 3; });
}
SongList SongTable::GetAllItem2() const {
  return Where([](const SongRef& song) { return song->TabType != 1; });
}
SongList SongTable::GetAllRecommendItem() const {
  return Where([](const SongRef& song) { return song->Recommend == 1; });
}

// The result is a reference, so a type without songs needs an empty list that outlives the call.
const SongList& SongTable::GetSongsByType(int type) const {
  static const SongList none;
  const auto found = mSongTypes.find(type);
  return found == mSongTypes.end() ? none : found->second;
}

SongList SongTable::GetTabSongs(SongTab tab) const {
  SongList songs;
  switch (tab) {
    case SongTab::VIP:
      return GetSongsByType(static_cast<int>(SongLockType::VIP));
    case SongTab::HOT:
      // SongConfig keys its rows by the name of the song table. The tab follows the order of
      // HotList, not of the catalogue. GetItem also finds songs kept aside; numbers without a song
      // and songs that are free today are passed over.
      if (const auto config = SongConfigTable::Instance().GetItem(TableName()))
        for (const int id : config->GetHotList())
          if (const SongRef song = GetItem(id); song && song->Access() != SongAccess::FreeToday)
            songs.push_back(song);
      break;
    case SongTab::FAVORITE:
      for (const SongRef& song : GetAllItem())
        if (song->Fevorite() > 0) songs.push_back(song);
      break;
    case SongTab::Festival:
      for (const SongRef& song : GetAllItem())
        if (song->TabType == 2) songs.push_back(song);
      break;
    case SongTab::NORMAL:
      break;
  }
  return songs;
}

namespace {

// A miss comes back as null, which callers have to check. The value serves the log only; the match
// is up to `wanted`.
template <class Wanted, class Value>
SongRef Find(const SongList& songs, const char* what, const Value& value, Wanted wanted) {
  SongRef song = FirstRow(songs, wanted);
  if (!song) GameLog::Error("There is no song with the {0} {1}", what, value);
  return song;
}

}  // namespace

SongRef SongTable::GetSongBySongId(int id) const {
  return Find(GetAllItem(), "id", id, [=](const SongRef& song) { return song->SongId == id; });
}
SongRef SongTable::GetSongBySongId2(int id) const {
  return Find(GetAllItem2(), "id", id, [=](const SongRef& song) { return song->SongId == id; });
}
SongRef SongTable::GetSongBySortId(int sortId) const {
  return Find(GetAllItem(), "place", sortId,
              [=](const SongRef& song) { return song->SortId == sortId; });
}
SongRef SongTable::GetSongByName(const std::string& name) const {
  return Find(GetAllItem(), "name", name, [&](const SongRef& song) { return song->Name == name; });
}

SongRef SongTable::GetFirstSong() const {
  const SongList songs = GetAllItem();
  const auto isPackaged = [](const SongRef& song) {
    return engine().package->Exists("music/" + song->File);
  };
  // A packaged song ranks before one that is not, and ComesBefore decides only between two that
  // are alike in this. With A, B, C in that order and only B and C packaged, B wins. If none is
  // packaged, it is A; an empty list gives null.
  const auto first = std::ranges::min_element(songs, [&](const SongRef& one, const SongRef& other) {
    const bool here = isPackaged(one);
    return here != isPackaged(other) ? here : SongData::ComesBefore(*one, *other);
  });
  return first == songs.end() ? nullptr : *first;
}

// Sums over all rows, so songs kept aside from the main list count too.
int SongTable::StarsWon() const {
  return std::transform_reduce(rows.begin(), rows.end(), 0, std::plus(),
                               [](const SongRef& song) { return song->StarsWon(); });
}
int SongTable::CrownsWon() const {
  return std::transform_reduce(rows.begin(), rows.end(), 0, std::plus(),
                               [](const SongRef& song) { return song->CrownNum().Get(); });
}

int SongTable::GetUnLockSongsNum() const {
  return static_cast<int>(std::ranges::count_if(
      GetAllItem(), [](const SongRef& song) { return song->Access() == SongAccess::Owned; }));
}

// The list by type is in table order, so this is its first closed song, whatever the SortId.
SongRef SongTable::GetUnLockADSong() const {
  return FirstRow(GetSongsByType(static_cast<int>(SongLockType::ADUnlock)), IsLocked);
}
SongRef SongTable::GetUnLockADSongOne() const {
  const SongList songs = GetUnLockADSongByCount(1);
  return songs.empty() ? nullptr : songs.front();
}
// Gives up to `count` songs in table order; zero or less gives none. The size is made signed for
// this, since against an unsigned one -1 would become a huge limit.
SongList SongTable::GetUnLockADSongByCount(int count) const {
  SongList songs;
  for (const SongRef& song : GetAllItem())
    if (static_cast<int>(songs.size()) < count && song->Opens() != SongLockType::OPEN &&
        IsLocked(song))
      songs.push_back(song);
  return songs;
}

// The list lives on between calls: it is filled when empty and otherwise only loses songs that
// have been opened, so a song marked as new later waits until it has run out. While A, B, C stay
// closed, three calls give ABC, BCA, CAB. The reference shows the changes of later calls too.
const SongList& SongTable::GetNewSong() {
  if (newSongs.empty())
    for (const SongRef& song : GetAllItem()) {
      if (song->New == 1 && IsLocked(song)) newSongs.push_back(song);
    }
  else
    std::erase_if(newSongs, [](const SongRef& song) { return !IsLocked(song); });
  if (turnNewSongs && newSongs.size() > 1)
    std::rotate(newSongs.begin(), newSongs.begin() + 1, newSongs.end());
  turnNewSongs = true;
  return newSongs;
}

bool SongTable::SortUnlock(const SongRef& one, const SongRef& other) {
  const auto key = [](const SongRef& song) {
    // False sorts before true, so (false, 9, 40) comes before (true, 2, 5). SongId settles equal
    // SortIds.
    return std::tuple(song->IsUnLock(), song->SortId, song->SongId);
  };
  return key(one) < key(other);
}

SongRef SongTable::CreatOneDIYData(const PlayerSongRecord& record) {
  auto song = SongRef::Make();
  song->SongId = record.songId;
  song->Name = record.title.empty() ? record.songName : record.title;
  song->Author = record.artist;
  // The dot stands only between two filled parts; artist or album alone stands bare, and with
  // neither Author stays empty for the tempo below.
  if (!record.artist.empty() && !record.album.empty()) song->Author += " · ";
  song->Author += record.album;
  song->Album = record.album;
  // What the file does not tell of itself, one hears.
  if (song->Author.empty() && record.tempo > 0) song->Author = FormatText("{0} BPM", record.tempo);
  song->Note = record.noteName;
  song->File = record.audioPath;
  song->RunSpeed = record.speed;
  if (record.type == 1) song->Road = "Calm";
  // Type 1 with recording 2 gives "Calm2"; with recording 0 it stays "Calm".
  if (record.recording != 0) song->Road += NumberText(record.recording);
  song->Scene = PlaceNumbers::OfOwnSongs;
  song->HP = 1;
  song->SelfPlayAudio = 1;
  song->BPM = 0;  // it has its own, which no single number tells
  song->Cover = record.cover.empty() ? std::string(SharedTexts::PlayerSongCover) : record.cover;
  song->UnlockNum = "0";
  song->Snowflake = "0_0";
  return song;
}

SongRef SongTable::GetOneDIYData(const std::string& notePath) {
  PlayerSongRecord record;
  // Folder and extension fall away: for "charts/a12.txt" the record is looked up as "a12".
  record.GetFromPresis(std::filesystem::path(notePath).stem());
  return CreatOneDIYData(record);
}

bool SongTable::UseMoveKuai() {
  constexpr std::array songs{1244, 1091, 1008, 1061};
  return gameState().OtherChannel == TestGroups::MovingStones && gameState().playSong &&
         std::find(songs.begin(), songs.end(), gameState().playSong->SongId) != songs.end();
}

// Diamonds, gold and activity share one bit. Try gives 2 | 4 = 6, so Contains(gemUnlock) holds for
// it as well. VIP has no bit here, and its style is empty.
SongStyle SongStyle::Of(SongLockType lock) {
  switch (lock) {
    case SongLockType::OPEN:
      return SongStyle(starsUnlock);
    case SongLockType::Crowns:
      return SongStyle(crownsUnlock);
    case SongLockType::DIAMOND:
    case SongLockType::Gold:
    case SongLockType::Activity:
      return SongStyle(gemUnlock);
    case SongLockType::Try:
      return SongStyle(gemUnlock | tryPlayUnlock);
    case SongLockType::ADUnlock:
      return SongStyle(adUnlock);
    case SongLockType::VIP:
      break;
  }
  return SongStyle();
}

const std::vector<Column>& SongConfig::Columns() {
  // Static, because TableText keeps pointers to these columns while it fills the rows.
  static const std::vector<Column> columns{{"Region", &SongConfig::Region},
                                           {"DailyList", &SongConfig::DailyList},
                                           {"HotList", &SongConfig::HotList}};
  return columns;
}

// Days count from 0: with "5|7|9" day 1 gives 7 and day 3 gives 0.
int SongConfig::GetDailySong(int day) const {
  const std::vector<int> songs = GetDailyList();
  return MathUtil::IsIndexOf(day, songs) ? songs[day] : 0;
}

// The search runs from the end, so of several rows for one region the last wins. An empty region
// matches no row and gets the first one; an empty table gives null.
Held<SongConfig> SongConfigTable::GetItem(const std::string& region) const {
  if (rows.empty()) return nullptr;
  const auto found = std::find_if(rows.rbegin(), rows.rend(), [&](const Held<SongConfig>& row) {
    return !region.empty() && row->Region == region;
  });
  return found == rows.rend() ? rows.front() : *found;
}

}  // namespace skip
