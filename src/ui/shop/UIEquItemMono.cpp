/*
 * Shows one pebble, chosen by the authored _productID, which can be put on or won by an ad.
 * StateOf is reduced to three cases: worn, owned, and everything else, which shows the ad button.
 * The view is drawn anew when the widget is enabled and when either of two shop messages arrives.
 */
#include "ui/shop/UIEquItemMono.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/parts/RewardIconData.h"
#include "ui/shop/PebbleDeals.h"

namespace skip {

static const Registered<UIEquItemMono> registered{
    "UIEquItemMono", {Field("_productID", &UIEquItemMono::_productID)}};

void UIEquItemMono::Initialize() {
  RewardIconData(RewardIconType::Weapon, _productID).ShowOn(*this, "picture", "name");
  OnClick("equip", [this] { gameState().mAccount->SelectedWeaponId = _productID; });
  // Asks for Whole where the card on the shelf asks for Unlock, so one ad is enough here even if
  // Needed gives 3.
  OnClick("advert", [this] {
    PebbleDeals::Instance().Ask(WeaponTable::Instance().GetItem(_productID),
                                PebbleDeals::Reward::Whole);
  });
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::UpdataShop, *this, [this] { ShowState(); });
  // An evening pass opens it, too, and ends at midnight.
  messages.Listen(MessageNames::UpdataAllSkinAndWeapon, *this, [this] { ShowState(); });
}

void UIEquItemMono::OnEnabled() {
  // Picture, taps and listeners must be in place before the first drawing.
  EnsureInitialized();
  ShowState();
}

// Whatever else would open it: here it is a pause.
void UIEquItemMono::ShowState() {
  const WeaponRef pebble = WeaponTable::Instance().GetItem(_productID);
  SetActive(static_cast<bool>(pebble));
  if (!pebble) return;
  const PebbleState state = StateOf(*pebble);
  // A pebble in the state ForGems or AtLevel is neither, so it gets the ad button here.
  const bool worn = state == PebbleState::Worn, owned = state == PebbleState::Owned;
  SetShown("worn", worn);
  SetShown("equip", owned);
  SetShown("advert", !worn && !owned);
  SetWords("how", worn || owned ? TextKeys::RewardPebble : TextKeys::HouseCard);
}

}  // namespace skip
