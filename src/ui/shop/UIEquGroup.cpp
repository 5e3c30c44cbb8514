/*
 * Lays out the pebble cards of the shelf and keeps them in order. OnUpdate chooses the offers
 * once, then Lay fills a first batch of cards and calls itself through In(0) for the others, one
 * offer at a time. The counters laid and nextCard carry the progress from call to call.
 */
#include "ui/shop/UIEquGroup.h"

#include <algorithm>

#include "engine/core/Schedule.h"
#include "shell/core/GameLog.h"
#include "shell/util/Numbers.h"
#include "ui/parts/UI3DItem.h"

namespace skip {

static const Registered<UIEquGroup> registered{"UIEquGroup"};

static WeaponRef PebbleOf(const ShopGroupData& offer) {
  return WeaponTable::Instance().GetItem(ParseInt(offer.productID).value_or(0));
}

void UIEquGroup::OnUpdate() {
  // A Lay still waiting from the last update would go on with the counters that are reset below.
  CancelCalls();
  if (cards.empty()) ChooseOffers();
  laid = nextCard = 0;
  constexpr std::size_t kInView = 6;
  // Cards that exist are filled again in one go, as they need no creating: with 10 cards this is
  // Lay(10), with none Lay(6).
  Lay(std::max(cards.size(), kInView));
  SortEquipment();
}

// In the order in which they will stand, so that no card moves while the others come.
void UIEquGroup::ChooseOffers() {
  offers = Data();
  // Later code uses the result of PebbleOf unchecked, so offers without a pebble must go here.
  std::erase_if(offers, [](const Held<ShopGroupData>& offer) {
    if (PebbleOf(*offer)) return false;
    GameLog::Warn("The shelf offers {0}, which is no pebble", offer->productID);
    return true;
  });
  const auto isClosed = [](const Held<ShopGroupData>& offer) {
    const WeaponRef pebble = PebbleOf(*offer);
    return pebble->IsUnlock() != 1 && pebble->Opens() != ItemLockType::OPEN;
  };
  // The first offer keeps its place, and both halves keep the order of the table. An empty list
  // has no begin() + 1.
  if (!offers.empty()) std::stable_partition(offers.begin() + 1, offers.end(), isClosed);
}

// Each new card reads the model of its pebble, and a frame has time for one.
void UIEquGroup::Lay(std::size_t count) {
  const std::size_t end = std::min(laid + count, offers.size());
  for (; laid < end; ++laid) {
    const WeaponRef pebble = PebbleOf(*offers[laid]);
    if (!UI3DItem::HasModel(*pebble)) continue;  // the log has said what is missing
    if (pebble->Opens() == ItemLockType::OPEN && pebble->IsUnlock() != 1) pebble->SetIsUnlock(1);
    // nextCard falls behind laid when a model is missing, so cards are counted apart from offers
    // and leave no gap.
    if (nextCard == cards.size()) cards.push_back(&UIWidget::Create<UIEquItem>(&object()));
    cards[nextCard++]->SetData(offers[laid]);
  }
  if (laid < offers.size()) In(0, [this] { Lay(1); });
}

void UIEquGroup::SortEquipment() {
  // Closed cards take the places 1, 2, 3 and so on, which pushes the unlocked ones behind them.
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
