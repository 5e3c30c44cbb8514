#pragma once

#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "shell/core/PlainSingleton.h"
#include "shell/prefs/Saved.h"

namespace skip {

class SongData;
struct TaskConfigData;

enum class TaskType {
  Share = 0,
  UnlockWeapon = 1,
  PlaySongSuccess = 2,
  ThreeStarSong = 3,
  Online = 4,
  UseReviveCoin = 5,
  WatchAd = 6
};
enum class TaskSubType { Normal = 0, Perfect = 1, FavoriteSong = 2, SpecifiedWeapon = 3 };

// Something to do today, how far it is, and what it brings.
class TaskBase {
 public:
  int Id = 0;
  TaskType Type = TaskType::Share;
  TaskSubType pscType = TaskSubType::Normal;
  std::string Info;  // key of the description
  int FinishCount = 0, NowCount = 0;
  bool IsFinished = false;
  int RewardType = 0;  // 0: snowflakes
  int RewardNum = 0;
  bool RewardReceived = false;

  void SetData(const TaskConfigData& row);
  void TryFinish(TaskType type);  // one step, if it is of this type
  void Receive();                 // pays once
  std::string ToString() const;
};

class ISnowflakeNumListener {
 public:
  virtual ~ISnowflakeNumListener() = default;
  virtual void OnSnowflakeNumChange() = 0;
};

// The winter season: its snowflakes, its end, and the tasks of the day with their gift box.
class ChristmasData : public PlainSingleton<ChristmasData> {
 public:
  ChristmasData();

  bool DuringChristmas() const { return Now() <= XmasOverTime(); }
  // 6 January after the season began here, or the day that was set from afar.
  DateTime XmasOverTime() const;
  DateTime RankOverTime() const { return XmasOverTime() + std::chrono::days(7); }

  // A new day brings new tasks and closes the gift box; else they are as they were left.
  void InitDailyTask();
  void DailyTaskPersistence() const;
  void TryFinishDailyTask(TaskType type);
  std::vector<TaskBase> taskList;
  bool ShouldPopUpTask = false;  // new ones that nobody has looked at

  Saved<DateTime> LastDailyTaskCreateTime{"LastDailyTaskCreateTime", kMinDate};
  Saved<int> TailyTaskChestReceived{"TailyTaskChestReceived", 0};  // 1: today's box is open
  // 1 until the ranking has been opened; takes 0 and 1 only.
  Saved<int> isFirstChrisRank{"isFirstChrisRank", 1, {.write = OnlyZeroOrOne}};
  // 1: a thing of the event has not been looked at yet.
  int GetClickequip(const std::string& id) const { return Mark(id); }
  void Clickequip(const std::string& id) { Mark(id) = 0; }

  int SnowNum() const;
  void SetSnowNum(int value);  // while the season lasts
  int found = 0;               // in the last song
  // The song is one that snowflakes open, and has not been opened yet.
  bool WaitsForSnow(const SongData& song) const;
  bool IsEarned(const SongData& song) const;  // and there are enough of them now
  // Each listener is told once, and only as long as it lives.
  template <class Listener>
  void AddSnowflakeNumListener(Listener& listener) {
    RemoveSnowflakeNumListener(listener);
    changes.push_back({&listener, &listener});
  }
  void RemoveSnowflakeNumListener(const ISnowflakeNumListener& listener);

 private:
  bool AreOver() const;  // the tasks are those of an earlier day
  void DrawTasks();
  Saved<int> lastWinter{"Season.Ends", 0};  // the year of the last 6 January
  static std::optional<int> OnlyZeroOrOne(int assigned);
  static Saved<int> Mark(const std::string& id) { return Saved<int>("EventMark." + id, 1); }
  struct Change {
    Ref<Mortal> owner;
    ISnowflakeNumListener* listener;
  };
  std::vector<Change> changes;
};

}  // namespace skip
