#pragma once

#include <map>

#include "data/tables/ConfigTable.h"
#include "data/tables/SongData.h"

namespace skip {

struct PlayerSongRecord;
using SongRef = Held<SongData>;
using SongList = std::vector<SongRef>;

enum class SongTab { NORMAL = 0, VIP = 1, HOT = 2, FAVORITE = 3, Festival = 4 };

// The catalogue. What the browser shows is the main list: all songs but those
// that are kept aside (`TabType` 1 and 3). GetItem finds every song.
class SongTable : public ConfigTable<SongData, SongTable> {
 public:
  SongTable();

  // The table for this player's region and language. Where a region has none
  // of its own in the package, its songs are those of the base table.
  static std::string TableName();
  static std::optional<std::string> LoadText(const std::string& tableName,
                                             const TableParser::Source& source);
  static bool ISCopyTable() { return TableName() == kBaseTable; }

  SongList GetAllItem() const;   // the main list
  SongList GetAllItem2() const;  // and the songs of `TabType` 3
  SongList GetAllRecommendItem() const;
  const std::map<int, SongList>& GetSongGroups() const { return mSongGroups; }  // by `Level`
  const SongList& GetSongsByType(int type) const;                               // by `UnlockType`
  SongList GetTabSongs(SongTab tab) const;

  // These look through the main list; a miss is logged.
  SongRef GetSongBySongId(int id) const;
  SongRef GetSongBySongId2(int id) const;  // through GetAllItem2
  SongRef GetSongBySortId(int sortId) const;
  SongRef GetSongByName(const std::string& name) const;
  SongRef GetFirstSong() const;  // by its place, of those that came with the game; the lesson

  // What all songs have brought.
  int StarsWon() const;
  int CrownsWon() const;

  int GetUnLockSongsNum() const;       // the player's own
  SongRef GetUnLockADSong() const;     // the next to open by an advert
  SongRef GetUnLockADSongOne() const;  // the next that is closed and not opened by level
  SongList GetUnLockADSongByCount(int count) const;
  // Closed songs marked as new; each call turns the list by one place.
  const SongList& GetNewSong();
  // Closed songs first, each part in the order of the catalogue.
  static bool SortUnlock(const SongRef& one, const SongRef& other);

  // Rows for songs made by the player. They never join the table.
  static SongRef CreatOneDIYData(const PlayerSongRecord& record);
  static SongRef GetOneDIYData(const std::string& notePath);  // of the chart at that path

  static bool UseMoveKuai();

 private:
  static constexpr const char* kBaseTable = "SongData";
  template <class Wanted>
  SongList Where(Wanted wanted) const;

  std::map<int, SongList> mSongGroups, mSongTypes;
  SongList newSongs;
  bool turnNewSongs = false;
};

// What stands on the hot tab and which song a day brings, by region.
class SongConfig {
 public:
  std::string Region, DailyList, HotList;

  int Key() const { return 0; }
  static const std::vector<Column>& Columns();
  std::vector<int> GetHotList() const { return ArrayParser::IntArray(HotList); }
  std::vector<int> GetDailyList() const { return ArrayParser::IntArray(DailyList); }
  int GetDailySong(int day) const;  // 0: none
};

class SongConfigTable : public ConfigTable<SongConfig, SongConfigTable> {
 public:
  static std::string TableName() { return "SongConfig"; }
  // That of a song table; the first one for all others.
  Held<SongConfig> GetItem(const std::string& region) const;
};

// The ways in which a song card can open its song.
class SongStyle {
 public:
  static constexpr int adUnlock = 1, gemUnlock = 2, tryPlayUnlock = 4, starsUnlock = 8,
                       snowUnlock = 16, crownsUnlock = 128;
  explicit SongStyle(int option = 0) : option(option) {}
  int option;
  static SongStyle Of(SongLockType lock);  // what stands on the card while it is closed

  bool IsEmpty() const { return option == 0; }
  void Clear() { option = 0; }
  bool Contains(int flags) const { return (option & flags) != 0; }
  SongStyle operator+(int flags) const { return SongStyle(option | flags); }
  SongStyle operator-(int flags) const { return SongStyle(option & (0x0FFFFFFF - flags)); }
};

}  // namespace skip
