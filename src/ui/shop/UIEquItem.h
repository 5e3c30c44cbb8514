#pragma once

#include "data/tables/ShopTables.h"
#include "engine/core/Listeners.h"
#include "ui/shop/PebbleDeals.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// A pebble on the shelf of the shop, on a small stone of its own. The card says
// what it gives and how it is won, and a tap does the one thing that can be done.
class UIEquItem : public DataWidget<Held<ShopGroupData>> {
 public:
  const WeaponRef& Pebble() const { return pebble; }
  int GetProductId() const { return pebble ? pebble->Id : 0; }
  void ShowWeaponView();  // what can be done with it may have changed
  void OnClickBlockCast();
  Listeners<> drawn;  // it shows its pebble anew; guests may add a way to it

 protected:
  void Initialize() override;
  void OnUpdate() override;

 private:
  void Equip();
  void ShowState(PebbleState state);
  void SetStatyColor(PebbleState state);  // of its frame: the clearer, the nearer it is
  void ShowTrial(PebbleState state);
  void ShowPrice();

  WeaponRef pebble;
};

}  // namespace skip
