#include "ui/shop/UIWornPebble.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/BuffTable.h"
#include "engine/core/Messages.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/parts/UI3DItem.h"
#include "ui/shop/PebbleDeals.h"
#include "ui/shop/UITryTime.h"

namespace skip {

static const Registered<UIWornPebble> registered{"UIWornPebble"};

void UIWornPebble::Initialize() {
  OnClick("levelUp", [this] { PebbleDeals::Instance().Ask(pebble, PebbleDeals::Reward::Level); });
  engine().messages->Listen(MessageNames::LookAtPebble, *this, [this](int id) { SetShowGun(id); });
  engine().messages->Listen(MessageNames::UpdataShop, *this,
                            [this](int, int id) { SetShowGun(id); });
  ShowWorn();
}

void UIWornPebble::ShowWorn() { SetShowGun(gameState().mAccount->SelectedWeaponId); }

void UIWornPebble::SetShowGun(int id) {
  pebble = WeaponTable::Instance().GetItem(id);
  if (!pebble) return;
  Need<UI3DItem>("stand").SetObject(*pebble);
  SetWords("name", std::string(SharedTexts::WeaponNamePrefix) + std::to_string(pebble->Id));
  ShowRank(Need("ranks"), *pebble);
  Need<UITryTime>("tryTime").SetTime(pebble);

  ShowBonus(*this, "bonus", *pebble);
  const int buff = pebble->BonusBuff();
  RefreshBufflevel(pebble->IsUnlock() == 1 ? BuffTable::Instance().GetItem(buff).Get() : nullptr);
}

// This level, and what the next one is called.
void UIWornPebble::RefreshBufflevel(const BuffData* buff) {
  SetShown("levels", buff);
  SetShown("levelUp", CanRise(*pebble));
  if (!buff) return;
  const int level = buff->GetCurrenLevel();
  SetWords("level", buff->GetLevelInfoByLevel(level));
  SetWords("nextLevel", buff->IsMaxLevel() ? std::string(TextKeys::MaxLevel)
                                           : buff->GetLevelInfoByLevel(level + 1));
}

}  // namespace skip
