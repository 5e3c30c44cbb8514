#include "ui/shop/UIEquGroup.h"

#include <algorithm>

#include "engine/core/Schedule.h"
#include "shell/util/Numbers.h"
#include "ui/parts/UI3DItem.h"

namespace skip {

static const Registered<UIEquGroup> registered{"UIEquGroup"};

void UIEquGroup::OnUpdate() {
  CancelCalls();
  laid = nextCard = 0;
  constexpr std::size_t kInView = 6;
  Lay(std::max(cards.size(), kInView));
}

// Each new card reads the model of its pebble, and a frame has time for one.
void UIEquGroup::Lay(std::size_t offers) {
  const std::size_t end = std::min(laid + offers, Data().size());
  for (; laid < end; ++laid) {
    const Held<ShopGroupData>& offer = Data()[laid];
    const auto pebble = WeaponTable::Instance().GetItem(ParseInt(offer->productID).value_or(0));
    if (!pebble || !UI3DItem::HasModel(*pebble)) continue;  // the log has said what is missing
    if (pebble->Opens() == ItemLockType::OPEN && pebble->IsUnlock() != 1) pebble->SetIsUnlock(1);
    if (nextCard == cards.size()) cards.push_back(&UIWidget::Create<UIEquItem>(&object()));
    cards[nextCard++]->SetData(offer);
  }
  SortEquipment();
  if (laid < Data().size()) In(0, [this] { Lay(1); });
}

void UIEquGroup::SortEquipment() {
  int place = 1;
  for (const Ref<UIEquItem>& card : cards)
    if (card->Pebble() && card->Pebble()->IsUnlock() != 1) card->object().SetSiblingIndex(place++);
}

void UIEquGroup::Movefresh(int id) {
  for (const Ref<UIEquItem>& card : cards)
    if (card->GetProductId() == id && card->Pebble()->Opens() != ItemLockType::FEATURED)
      card->object().SetAsLastSibling();
}

void UIEquGroup::Refresh(int preId, int curId) {
  for (const Ref<UIEquItem>& card : cards)
    if (card->GetProductId() == preId || card->GetProductId() == curId) card->ShowWeaponView();
}

}  // namespace skip
