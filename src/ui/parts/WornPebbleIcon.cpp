/*
 * Keeps an icon and a name in step with the pebble selected in the account. The icon is set on
 * enabling and at each EquipWeapon message, the name only on enabling.
 */
#include "ui/parts/WornPebbleIcon.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/text/LocalizationText.h"

namespace skip {

static const Registered<WornPebbleIcon> registered{"WornPebbleIcon"};
static const Registered<WornPebbleName> registeredName{"WornPebbleName"};

void WornPebbleIcon::OnCreated() {
  engine().messages->Listen(MessageNames::EquipWeapon, *this, [this] { Show(); });
}

void WornPebbleIcon::Show() {
  if (!gameState().mAccount) return;
  // An id that the table does not have leaves the picture as it was.
  if (const auto pebble = WeaponTable::Instance().GetItem(gameState().mAccount->SelectedWeaponId))
    object().Get<Image>()->SetSprite(SpriteManager::GetSprite(pebble->IconStr));
}

// Needs an account, unlike Show. The key is the prefix with the id behind it, such as "12".
void WornPebbleName::OnEnabled() {
  const std::string id = std::to_string(gameState().mAccount->SelectedWeaponId.Get());
  object().Get<LocalizationTextMesh>()->ChangeKey(std::string(SharedTexts::WeaponNamePrefix) + id);
}

}  // namespace skip
