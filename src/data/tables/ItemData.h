#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "shell/prefs/Saved.h"
#include "shell/util/StringUtil.h"

namespace skip {

struct Column;

// How a pebble or a look of the stones opens.
enum class ItemLockType {
  OPEN = 0,
  DIAMOND = 1,        // for gems
  ADVERTISEMENT = 2,  // for rests at the lake
  VIP = 3,            // with the pass
  IAP = 4,
  FEATURED = 5,  // for gems; the first in the row at home, and a gift of the season
  TRIALS = 6,    // once it has been tried so often
  DIAMOND_OR_TRIALS = 7,
  LEVEL = 8,
};

// What pebbles and stone skins have in common: how they look, how they open,
// and the player's trials. Trials and lock types are kept by id alone, so the
// two tables must not use the same ids.
class ItemData {
 public:
  int Id = 0;
  std::string Name, LeftWeaponStr, IconStr, Info;
  int UnlockType = 0;     // an ItemLockType
  std::string UnlockNum;  // what it takes, "300|5"
  int ShowType = 0;       // 1: leans on cards
  std::string BuffList;   // what it does for its owner: the per cent first, then the help in songs
  int IsNew = 0, IsNeedShowTryTips = 0;
  int TryDuration = 0;  // minutes
  std::string HitSounds;
  int GunType = 0;  // 0 raises gems, 1 raises points

  int Key() const { return Id; }
  Saved<int> TryTimes() const { return Saved<int>(KeyOf("Weapon", "TryTimes"), 0); }
  Saved<DateTime> LastTryDateTime() const {
    return Saved<DateTime>(KeyOf("Weapon", "LastTryDateTime"), kLongAgo);
  }
  ItemLockType Opens() const { return static_cast<ItemLockType>(UnlockType); }
  Saved<ItemLockType> LockType() const {
    return Saved<ItemLockType>(KeyOf("Weapon", "LockType"), Opens());
  }
  // For a time, as often as it takes to keep it.
  bool CanBeTried() const {
    return Opens() == ItemLockType::TRIALS || Opens() == ItemLockType::DIAMOND_OR_TRIALS;
  }
  bool IsTrying() const;
  int GetUnlockNum(int index) const;
  bool ExistBuff() const { return !BuffList.empty(); }
  std::vector<int> Buffs() const { return StringUtil::ParseIntList(BuffList); }
  // The first of them, which it gives whether it is worn or not. 0: none.
  int BonusBuff() const;
  std::vector<std::string> GetHitSounds() const;

 protected:
  static const std::vector<Column>& SharedColumns();
  std::string KeyOf(std::string_view table, std::string_view value) const;
  // 1 for those who have bought everything, else what is saved.
  int ReadUnlock(std::string_view table) const;
};

// Whether a trial of so many minutes still has more than a second to go.
bool IsTrialRunning(int minutes, DateTime start);

}  // namespace skip
