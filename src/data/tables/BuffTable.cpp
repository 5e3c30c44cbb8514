/*
 * Maps the columns of the buff table to fields, keeps each buff's level in the saved settings and
 * picks the entry for a level out of comma-separated texts. The rows themselves do not change when
 * a level rises; only the saved number does.
 */
#include "data/tables/BuffTable.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "shell/core/GameLog.h"

namespace skip {
namespace {

std::vector<std::string> ByLevel(std::string_view text) {
  const auto parts = Split(text, ",");
  return {parts.begin(), parts.end()};
}

// Levels count from 1 and are clamped to the list: of "5,8,12", level 2 gives 8, level 7 gives 12
// and level 0 gives 5. The list needs at least one entry, and the result refers into it.
const std::string& OfLevel(const std::vector<std::string>& parts, int level) {
  return parts[std::clamp(level, 1, static_cast<int>(parts.size())) - 1];
}

}  // namespace

const std::vector<Column>& BuffData::Columns() {
  static const std::vector<Column> columns{
      {"Id", &BuffData::Id},
      {"Name", &BuffData::Name},
      {"Info", &BuffData::Info},
      {"MaxLevel", &BuffData::MaxLevel},
      {"LevelValue", &BuffData::LevelValue},
      {"LevelInfo", &BuffData::LevelInfo},
      {"TriggerType", &BuffData::TriggerType},
      {"EffectType", &BuffData::EffectType},
      {"LifeType", &BuffData::LifeType},
      {"EffectData", &BuffData::EffectData},
      {"LifeCount", &BuffData::LifeCount},
  };
  return columns;
}

Saved<int> BuffData::GetCurrenLevel() const {
  return Saved<int>(FormatText("Buff.{0}_Level", Id), 1);
}

bool BuffData::BuffUpLevel() {
  if (IsMaxLevel()) return false;
  GetCurrenLevel() += 1;
  // Going from 4 to 5 with MaxLevel 5 does raise the level, yet returns false, since nothing is
  // left to gain.
  return !IsMaxLevel();
}

std::vector<std::string> BuffData::GetLevelValue() const { return ByLevel(LevelValue); }
std::vector<std::string> BuffData::GetLevelInfo() const { return ByLevel(LevelInfo); }

int BuffData::GetLevelValueByLevel(int currenLevel) const {
  const auto value = ParseInt(OfLevel(GetLevelValue(), currenLevel));
  if (!value) GameLog::Error("Buff {0} has no number for level {1}", Id, currenLevel);
  return value.value_or(0);
}

std::string BuffData::GetLevelInfoByLevel(int currenLevel) const {
  return OfLevel(GetLevelInfo(), currenLevel);
}

}  // namespace skip
