#pragma once

#include "data/tables/WeaponTable.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// A pebble on a stone of its own, turning in the light. The rim of the stone tells
// how rare it is.
class UI3DItem : public UIWidget {
 public:
  static bool HasModel(const WeaponData& pebble);
  void SetObject(const WeaponData& pebble);

 private:
  Ref<Object> mModel;
  std::string shown;
};

// Of several marks the one for the pebble's rank.
void ShowRank(Object& marks, const WeaponData& pebble);
// What it adds to every song, in words.
void ShowBonus(const Controls& card, std::string_view control, const WeaponData& pebble);
// The same as a number with its mark, on a card with parts/Bonus.
void ShowBonusMark(const Controls& card, const WeaponData& pebble);

}  // namespace skip
