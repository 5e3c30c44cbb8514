/*
 * Answers which pebbles the player has, which are still locked and which comes next. Unlock state
 * and question mark are saved values under a key of the row, read anew at each question, so a
 * change shows in the next answer. The table's searches walk the rows with a small test, and those
 * for one rank share theirs.
 */
#include "data/tables/WeaponTable.h"

#include <algorithm>

#include "data/account/Pebbles.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Prototype.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"

namespace skip {

const std::vector<Column>& WeaponData::Columns() {
  static const std::vector<Column> columns = [] {
    std::vector<Column> all = SharedColumns();
    all.insert(all.end(), {{"Weight", &WeaponData::Weight},
                           {"WenHao", &WeaponData::WenHao},
                           {"ZXname", &WeaponData::ZXname},
                           {"SkinRank", &WeaponData::SkinRank}});
    return all;
  }();
  return columns;
}

bool WeaponTable::IsHere(const WeaponData& pebble) {
  return pebble.Model().empty() || engine().templates->Exists("song/balls/" + pebble.Model());
}

bool WeaponData::IsOwn() const {
  return Id == kFirst || Saved<int>(KeyOf("Weapon", "IsUnlock"), 0) == 1;
}

// The value is stored first, so the bonus count and whoever hears the message find the new state.
// The message goes out for any value, 0 too.
void WeaponData::SetIsUnlock(int value) {
  Saved<int>(KeyOf("Weapon", "IsUnlock"), 0) = value;
  Pebbles::CountBonus();
  engine().messages->Send(MessageNames::PebbleOpens, Id);
}

// The column WenHao holds until a value is saved, and being unlocked outweighs both: a locked row
// with WenHao 1 and nothing saved answers true, and false once it is unlocked.
bool WeaponData::isWenHao() const {
  return IsUnlock() != 1 && Saved<int>(KeyOf("Weapon", "isWenHao"), WenHao) == 1;
}
void WeaponData::SetisWenHao(bool value) {
  Saved<int>(KeyOf("Weapon", "isWenHao"), WenHao) = value ? 1 : 0;
}

WeaponRef WeaponTable::GetNextUnlockedItem() const {
  return FirstRow(rows, [](const WeaponRef& row) { return row->IsUnlock() != 1; });
}
// With 4001, 4002 and 4005 unlocked, 4002 leads to 4005, while 4005 finds none higher and starts
// over at 4001. Ids are compared, not places in the table.
int WeaponTable::GetNextlockedItem(int id) const {
  const WeaponRef next =
      FirstRow(rows, [id](const WeaponRef& row) { return row->Id > id && row->IsUnlock() == 1; });
  return next ? next->Id : WeaponData::kFirst;
}
WeaponRef WeaponTable::GetNextWenHaoItem() const {
  return FirstRow(rows, [](const WeaponRef& row) { return row->isWenHao(); });
}
WeaponRef WeaponTable::GetInsertWeapon() const {
  return FirstRow(rows, [](const WeaponRef& row) {
    return row->Opens() == ItemLockType::LEVEL && row->IsUnlock() != 1;
  });
}

WeaponRef WeaponTable::LockedOfRank(std::string_view rank, const std::vector<int>& except) const {
  return FirstRow(rows, [&](const WeaponRef& row) {
    return row->SkinRank == rank && row->IsUnlock() != 1 &&
           std::find(except.begin(), except.end(), row->Id) == except.end();
  });
}
WeaponRef WeaponTable::GetSTypeItem(const std::vector<int>& except) const {
  return LockedOfRank(SharedTexts::RankS, except);
}
WeaponRef WeaponTable::GetATypeItem(const std::vector<int>& except) const {
  return LockedOfRank(SharedTexts::RankA, except);
}
WeaponRef WeaponTable::GetBTypeItem(const std::vector<int>& except) const {
  return LockedOfRank(SharedTexts::RankB, except);
}

std::vector<WeaponRef> WeaponTable::GetAnyTypeItem(int count, std::string_view rank) const {
  std::vector<WeaponRef> found;
  // The size is compared as int so that a negative count finds nothing; unsigned, it would become
  // a huge limit.
  for (const WeaponRef& row : rows)
    if (static_cast<int>(found.size()) < count && row->SkinRank == rank && row->IsUnlock() != 1)
      found.push_back(row);
  return found;
}
// True as well when the table has no row of this rank.
bool WeaponTable::STypeSkinAllUnlock() const { return !LockedOfRank(SharedTexts::RankS, {}); }

}  // namespace skip
