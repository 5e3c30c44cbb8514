#pragma once

#include "data/tables/ConfigTable.h"
#include "data/tables/ItemData.h"

namespace skip {

// A pebble that the player can throw. The first one, 4001, is everybody's.
class WeaponData : public ItemData {
 public:
  int Weight = 0;  // its chance in a random unlock
  int WenHao = 0;  // 1: shown as a question mark until it is found or earned
  // ZXname: a picture for the ring of an aim. The rings of this game are light and show none.
  std::string ZXname, SkinRank;

  static const std::vector<Column>& Columns();
  const std::string& Model() const { return Info; }
  int IsUnlock() const { return Id == kFirst ? 1 : ReadUnlock("Weapon"); }
  bool IsOwn() const;           // also without an evening pass
  void SetIsUnlock(int value);  // its bonus counts from now on
  bool isWenHao() const;
  void SetisWenHao(bool value);

  static constexpr int kFirst = 4001;
};

using WeaponRef = Held<WeaponData>;

class WeaponTable : public ConfigTable<WeaponData, WeaponTable> {
 public:
  static std::string TableName() { return "WeaponData"; }
  static constexpr int kNeeded = WeaponData::kFirst;
  static bool IsHere(const WeaponData& pebble);  // with a model to be seen

  // Each answers with the first pebble in the table's order, or none.
  WeaponRef GetNextUnlockedItem() const;  // still locked
  int GetNextlockedItem(int id) const;    // unlocked and after this one; the first pebble if none
  WeaponRef GetNextWenHaoItem() const;
  WeaponRef GetInsertWeapon() const;  // shown among the songs: the next that a level brings
  // Still locked, of this rank, and not in the list.
  WeaponRef GetSTypeItem(const std::vector<int>& except) const;
  WeaponRef GetATypeItem(const std::vector<int>& except) const;
  WeaponRef GetBTypeItem(const std::vector<int>& except) const;

  // Up to `count` locked ones of a rank.
  std::vector<WeaponRef> GetAnyTypeItem(int count, std::string_view rank) const;
  bool STypeSkinAllUnlock() const;

 private:
  WeaponRef LockedOfRank(std::string_view rank, const std::vector<int>& except) const;
};

}  // namespace skip
