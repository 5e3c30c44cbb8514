#include "ui/parts/WornPebbleIcon.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "shell/MessageNames.h"
#include "ui/sprites/SpriteManager.h"

namespace skip {

static const Registered<WornPebbleIcon> registered{"WornPebbleIcon"};

void WornPebbleIcon::OnCreated() {
  engine().messages->Listen(MessageNames::EquipWeapon, *this, [this] { Show(); });
}

void WornPebbleIcon::Show() {
  if (!gameState().mAccount) return;
  if (const auto pebble = WeaponTable::Instance().GetItem(gameState().mAccount->SelectedWeaponId))
    object().Get<Image>()->SetSprite(SpriteManager::GetSprite(pebble->IconStr));
}

}  // namespace skip
