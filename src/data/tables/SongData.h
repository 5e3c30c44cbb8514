#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "shell/prefs/Saved.h"

namespace skip {

struct Column;

// How a song opens. There is no 4.
enum class SongLockType {
  OPEN = 0,  // by the player's level
  DIAMOND = 1,
  VIP = 2,
  Try = 3,
  Activity = 5,
  Crowns = 6,
  Gold = 7,
  ADUnlock = 8
};

// Whether the player may play a song. What gems, gifts or levels have opened is the player's own.
enum class SongAccess { Closed, FreeToday, Owned };

// Which way a song is played, and what it can win then: stars, crowns or cups.
enum class SongMode { Normal = 0, Hard = 1, Cups = 2 };
SongMode ChosenMode();  // of the song that is chosen

// One song: what the table says of it, and what the player has made of it. The
// player's part outlives the run; read it into a plain variable, not `auto`:
//
//   int stars = song->StarNum();
//   song->StarNum() = 3;
class SongData {
 public:
  int SongId = 0;
  int SortId = 0;  // its place in the catalogue
  std::string Name, Author;
  int RightUpTag = 0;
  std::string Cover;
  int CoverIndex = 0, CardType = 0, Level = 0;
  int Reward = 0;      // the most gems that one run can win
  int UnlockType = 0;  // a SongLockType
  std::string UnlockNum;
  int Theme = 0, Scene = 0;
  std::string Note, File;          // chart and music
  float TryStart = 0, TryEnd = 0;  // the preview, seconds
  int Volume = 0, Version = 0, RunSpeed = 0, Hard = 0;
  std::string Snowflake;  // "2_5"
  int EventUnlockNum = 0;
  int ExistHardLevel = 0;
  float BPM = 60;
  int HP = 0;
  int SelfPlayAudio = 0;  // 1: its sound is a file of the player's
  int New = 0, InPos = 0;
  std::string SceneBg, LeaderBoardId;
  int DoMove = 0, TabType = 0, Recommend = 0;
  float FirstBPM = 0;  // seconds
  int SceneTheme = 0;
  // Of a player's song: its road, which can be another one than the usual, and the album as the
  // file tells it. Perhaps empty.
  std::string Road, Album;

  // Its road was heard in the music: a player's own song, or one of tools/chart, whose numbers
  // begin here.
  static constexpr int kFirstHeard = 6000;
  bool IsHeard() const { return SongId < 0 || SongId >= kFirstHeard; }

  int Key() const { return SongId; }
  static const std::vector<Column>& Columns();
  static bool ComesBefore(const SongData& one, const SongData& other) {
    return one.SortId < other.SortId;
  }

  SongAccess Access() const;
  bool IsOpen() const { return Access() != SongAccess::Closed; }
  // The player's level, and sometimes crowns, open it: they suffice.
  bool IsEarned() const;
  // 1 when it has been opened. The player's recordings always are; subscribers may play all.
  int IsUnLock() const;
  void SetIsUnLock(int value);
  SongLockType Opens() const { return static_cast<SongLockType>(UnlockType); }  // at first
  Saved<SongLockType> LockType() const { return Saved<SongLockType>(KeyOf("LockType"), Opens()); }
  // Best results, one for each mode.
  Saved<int> StarNum() const { return Own("StarNum"); }
  // Those of days on which it was only free. They wait until it is the player's own.
  Saved<int> FreeStars() const { return Own("FreeStars"); }
  int StarsWon() const { return std::max(StarNum().Get(), FreeStars().Get()); }
  Saved<int> CrownNum() const { return Own("CrownNum"); }
  Saved<int> CupNum() const { return Own("CupNum"); }
  Saved<int> ScoreNum() const { return BestScore(""); }  // the best, on the usual road
  // Each way to play the song (SongWay) has a best score and a best grade of its own.
  Saved<int> BestScore(const std::string& way) const { return Own("ScoreNum" + way + Road); }
  Saved<int> SongGrade(const std::string& way = "") const { return Own("SongGrade" + way); }
  Saved<int> GemNum() const { return Own("GemNum"); }
  // The furthest stone ever reached. The hard road has stones of its own.
  Saved<int> HightPoint(bool hard = false) const {
    return Own((hard ? "HightPointHard" : "HightPoint") + Road);
  }
  Saved<SongMode> IsHard() const;  // how it is played; an unknown number is the hard road
  Saved<int> Fevorite() const { return Own("Fevorite"); }
  Saved<int> IsOwn() const { return Own("IsOwn"); }
  Saved<int> hasHardModeToPlay() const { return Own("hasHardModeToPlay"); }
  Saved<int> LocaHightScore() const { return Own("LocaHightScore"); }
  Saved<std::string> LocaHightID() const { return Saved<std::string>(KeyOf("LocaHightID"), "-"); }
  Saved<DateTime> CollectTime() const { return Saved<DateTime>(KeyOf("CollectTime"), kMinDate); }

  void Forget() const;  // that it was ever played on this road

  // One number of `UnlockNum`; one that is not there can never be met.
  int GetUnlockNum(int index) const;
  // Another number of snowflakes at each call.
  int SnowflakeNum() const;
  static std::string SongGradeName(int grade);

 private:
  std::string KeyOf(std::string_view value) const;
  Saved<int> Own(std::string_view value) const { return Saved<int>(KeyOf(value), 0); }
};

}  // namespace skip
