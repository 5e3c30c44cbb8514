#pragma once

#include "ui/shop/UIEquItem.h"

namespace skip {

// The shelf: a card for each pebble, three in a row. What is still closed comes
// first, behind the player's own first pebble.
class UIEquGroup : public DataWidget<std::vector<Held<ShopGroupData>>> {
 public:
  // Another pebble is worn: only these two cards have changed.
  void Refresh(int preId, int curId);
  void SortEquipment();
  void Movefresh(int id);  // behind all others

 protected:
  void OnUpdate() override;

 private:
  std::vector<Ref<UIEquItem>> cards;
};

}  // namespace skip
