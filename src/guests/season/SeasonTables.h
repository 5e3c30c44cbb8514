#pragma once

#include "data/tables/ConfigTable.h"
#include "shell/prefs/Saved.h"

namespace skip {

// The columns stand here, where the build reads them, too: it has no other part of the guest.

// Something to do on each day of the season.
struct TaskConfigData {
  int Id = 0;
  std::string Name, Info;  // Info: key of what it asks for, with the count in it
  int Type = 0, TargetCount = 0, RewardType = 0, RewardNum = 0;

  int Key() const { return Id; }
  static const std::vector<Column>& Columns() {
    static const std::vector<Column> columns{{"Id", &TaskConfigData::Id},
                                             {"Name", &TaskConfigData::Name},
                                             {"Info", &TaskConfigData::Info},
                                             {"Type", &TaskConfigData::Type},
                                             {"TargetCount", &TaskConfigData::TargetCount},
                                             {"RewardType", &TaskConfigData::RewardType},
                                             {"RewardNum", &TaskConfigData::RewardNum}};
    return columns;
  }
};

class TaskTable : public ConfigTable<TaskConfigData, TaskTable> {
 public:
  static std::string TableName() { return "TaskConfigData"; }
  static bool IsHere(const TaskConfigData& task);  // as something to be done, and to be paid
};

enum class GiftType { Snowflakes = 0, ReviveCoins = 1, Gems = 2, Weapon = 3 };

// What so many snowflakes bring; none are spent.
class GiftData {
 public:
  int Id = 0;
  int Type = 0;  // a GiftType
  int WeaponId = 0, Num = 0;
  int IsLimit = 0;         // 1: only this winter has it
  int TargetCount = 0;     // snowflakes
  int IsDailyRefresh = 0;  // 1: once a day, not once

  int Key() const { return Id; }
  static const std::vector<Column>& Columns() {
    static const std::vector<Column> columns{{"Id", &GiftData::Id},
                                             {"Type", &GiftData::Type},
                                             {"WeaponId", &GiftData::WeaponId},
                                             {"Num", &GiftData::Num},
                                             {"IsLimit", &GiftData::IsLimit},
                                             {"TargetCount", &GiftData::TargetCount},
                                             {"IsDailyRefresh", &GiftData::IsDailyRefresh}};
    return columns;
  }
  bool IsReceived() const;
  bool CanBeTaken() const;
  void Receive() const;  // pays once, or once a day

 private:
  std::string KeyOf(std::string_view value) const;
};

class GiftTable : public ConfigTable<GiftData, GiftTable> {
 public:
  static std::string TableName() { return "GiftData"; }
  static bool IsHere(const GiftData& gift);  // until then it waits, and nobody has received it
};

}  // namespace skip
