#include "ui/shop/UIEquGroup.h"

#include "shell/util/Format.h"
#include "ui/parts/UI3DItem.h"

namespace skip {

static const Registered<UIEquGroup> registered{"UIEquGroup"};

void UIEquGroup::OnUpdate() {
  std::size_t next = 0;
  for (const Held<ShopGroupData>& offer : Data()) {
    const auto pebble = WeaponTable::Instance().GetItem(ParseInt(offer->productID).value_or(0));
    if (!pebble || !UI3DItem::HasModel(*pebble)) continue;  // the log has said what is missing
    if (pebble->UnlockType == 0 && pebble->IsUnlock() != 1) pebble->SetIsUnlock(1);
    if (next == cards.size()) cards.push_back(&UIWidget::Create<UIEquItem>(&object()));
    cards[next++]->SetData(offer);
  }
  SortEquipment();
}

void UIEquGroup::SortEquipment() {
  int place = 1;
  for (const Ref<UIEquItem>& card : cards)
    if (card->Pebble() && card->Pebble()->IsUnlock() != 1) card->object().SetSiblingIndex(place++);
}

void UIEquGroup::Movefresh(int id) {
  constexpr int kOfSeason = 5;  // these keep their place
  for (const Ref<UIEquItem>& card : cards)
    if (card->GetProductId() == id && card->Pebble()->UnlockType != kOfSeason)
      card->object().SetAsLastSibling();
}

void UIEquGroup::Refresh(int preId, int curId) {
  for (const Ref<UIEquItem>& card : cards)
    if (card->GetProductId() == preId || card->GetProductId() == curId) card->ShowWeaponView();
}

}  // namespace skip
