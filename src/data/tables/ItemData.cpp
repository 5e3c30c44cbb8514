/*
 * Holds what pebbles and stone skins share: the common table columns, the names under which a
 * player's progress is saved, and the rules for unlocks and trials. The id in each saved name ties
 * a value to its item, and a trial is judged from its saved start and the clock, so no timer has
 * to run.
 */
#include "data/tables/ItemData.h"

#include "data/state/GameState.h"
#include "data/tables/TableParser.h"
#include "shell/util/Format.h"

namespace skip {

const std::vector<Column>& ItemData::SharedColumns() {
  static const std::vector<Column> columns{{"Id", &ItemData::Id},
                                           {"Name", &ItemData::Name},
                                           {"LeftWeaponStr", &ItemData::LeftWeaponStr},
                                           {"IconStr", &ItemData::IconStr},
                                           {"Info", &ItemData::Info},
                                           {"UnlockType", &ItemData::UnlockType},
                                           {"UnlockNum", &ItemData::UnlockNum},
                                           {"ShowType", &ItemData::ShowType},
                                           {"BuffList", &ItemData::BuffList},
                                           {"IsNew", &ItemData::IsNew},
                                           {"IsNeedShowTryTips", &ItemData::IsNeedShowTryTips},
                                           {"TryDuration", &ItemData::TryDuration},
                                           {"HitSounds", &ItemData::HitSounds},
                                           {"GunType", &ItemData::GunType}};
  return columns;
}

// Table "Weapon", Id 12 and value "TryTimes" give "Weapon.12_TryTimes". Another pattern would lose
// touch with values already saved.
std::string ItemData::KeyOf(std::string_view table, std::string_view value) const {
  return FormatText("{0}.{1}_{2}", table, Id, value);
}

int ItemData::ReadUnlock(std::string_view table) const {
  // hasUnlockAllItems also reads as 1 for a subscriber. The item's own saved value is not changed
  // by this.
  return gameState().hasUnlockAllItems == 1 ? 1 : Saved<int>(KeyOf(table, "IsUnlock"), 0).Get();
}

bool ItemData::IsTrying() const {
  return CanBeTried() && IsTrialRunning(TryDuration, LastTryDateTime());
}

int ItemData::GetUnlockNum(int index) const { return ArrayParser::Requirement(UnlockNum, index); }

int ItemData::BonusBuff() const {
  const std::vector<int> ids = Buffs();
  return ids.empty() ? 0 : ids.front();
}

std::vector<std::string> ItemData::GetHitSounds() const {
  return ArrayParser::StringArray(HitSounds);
}

bool IsTrialRunning(int minutes, DateTime start) {
  using namespace std::chrono;
  const auto passed = Now() - start;
  // Clocks are put back, by an hour in autumn; by a day only to play on for nothing.
  return passed > -days(1) && std::chrono::minutes(minutes) - passed > seconds(1);
}

}  // namespace skip
