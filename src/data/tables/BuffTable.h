#pragma once

#include "data/tables/ConfigTable.h"
#include "shell/prefs/Saved.h"

namespace skip {

// What a pebble does for its owner, stronger with each level.
class BuffData {
 public:
  int Id = 0;
  std::string Name, Info;
  int MaxLevel = 0;
  std::string LevelValue, LevelInfo;  // one entry a level, divided by commas
  int TriggerType = 0, EffectType = 0, LifeType = 0, EffectData = 0, LifeCount = 0;

  int Key() const { return Id; }
  static const std::vector<Column>& Columns();

  Saved<int> GetCurrenLevel() const;
  bool IsMaxLevel() const { return GetCurrenLevel() >= MaxLevel; }
  // One level more, up to the highest. True when it was raised and can rise further.
  bool BuffUpLevel();
  std::vector<std::string> GetLevelValue() const;
  std::vector<std::string> GetLevelInfo() const;
  // Past the last level that of the last: a player may have had more than a newer table knows.
  int GetLevelValueByLevel(int currenLevel) const;
  std::string GetLevelInfoByLevel(int currenLevel) const;
};

class BuffTable : public ConfigTable<BuffData, BuffTable> {
 public:
  static std::string TableName() { return "BuffData"; }
};

}  // namespace skip
