#pragma once

#include "ui/shop/UIEquItem.h"

namespace skip {

// The shelf: a card for each pebble, three in a row. What is still closed comes
// first, behind the player's own first pebble.
class UIEquGroup : public DataWidget<std::vector<Held<ShopGroupData>>> {
 public:
  // Another pebble is worn: only these two cards have changed.
  void Refresh(int preId, int curId);
  void Movefresh(int id);                         // behind all others
  void OnEnabled() override { SortEquipment(); }  // one may have been won since it was seen

 protected:
  void OnUpdate() override;

 private:
  void ChooseOffers();
  void Lay(std::size_t count);  // so many more, and the others in the frames that follow
  void SortEquipment();

  std::vector<Held<ShopGroupData>> offers;  // as the shelf has stood since it was first laid
  std::vector<Ref<UIEquItem>> cards;
  std::size_t laid = 0, nextCard = 0;  // offers that have been looked at, and cards in use
};

}  // namespace skip
