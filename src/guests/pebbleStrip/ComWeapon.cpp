/*
 * Adds the strip's extras to a pebble's card. It hooks into the drawn event of the UIEquItem on
 * the same object, and repeats the level part when UpdataShop arrives, as a raised level changes
 * it without a new drawing of the card.
 */
#include "guests/pebbleStrip/ComWeapon.h"

#include "data/tables/BuffTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "shell/MessageNames.h"
#include "ui/shop/UIEquItem.h"

namespace skip {

static const Registered<ComWeapon> registered{"ComWeapon"};

void ComWeapon::OnCreated() {
  card = object().Get<UIEquItem>();
  card->OnClick("levelUp", [this] {
    PebbleDeals::Instance().Ask(card->Pebble(), PebbleDeals::Reward::Level);
  });
  card->drawn.Add(*this, [this] {
    card->SetShown("limitedMark", card->Pebble()->Opens() == ItemLockType::FEATURED);
    ShowLevelUp();
  });
  engine().messages->Listen(MessageNames::UpdataShop, *this, &ComWeapon::ShowLevelUp);
}

// In place of the mark on the worn one, as long as there is a level more.
void ComWeapon::ShowLevelUp() {
  // An empty pebble counts as not worn, so grows is false and the lines after the return may use
  // it freely.
  const WeaponRef& pebble = card->Pebble();
  const bool isWorn = pebble && StateOf(*pebble) == PebbleState::Worn;
  const bool grows = isWorn && CanRise(*pebble) && adverts().AreOffered();
  card->SetShown("levelUp", grows);
  card->SetShown("worn", isWorn && !grows);
  if (!grows) return;
  const auto bonus = BuffTable::Instance().GetItem(pebble->BonusBuff());
  // At level 2 the card tells what level 3 brings.
  card->SetWords("nextLevel", bonus->GetLevelInfoByLevel(bonus->GetCurrenLevel() + 1));
}

void ComWeapon::SetSelected(bool show) { card->SetShown("selected", show); }

}  // namespace skip
