#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "shell/prefs/Saved.h"
#include "shell/util/StringUtil.h"

namespace skip {

struct Column;

enum class ItemLockType { OPEN = 0, DIAMOND = 1, ADVERTISEMENT = 2, VIP = 3, IAP = 4 };

// What pebbles and stone skins have in common: how they look, how they open,
// and the player's trials. Trials and lock types are kept by id alone, so the
// two tables must not use the same ids.
class ItemData {
 public:
  int Id = 0;
  std::string Name, LeftWeaponStr, IconStr, Info;
  int UnlockType = 0;     // 6 and 7 can be tried for a time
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
  Saved<ItemLockType> LockType() const {
    return Saved<ItemLockType>(KeyOf("Weapon", "LockType"), static_cast<ItemLockType>(UnlockType));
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
