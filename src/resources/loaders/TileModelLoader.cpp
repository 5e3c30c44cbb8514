/*
 * Loads a model for each stone name in the table when the loader is made, and picks the one that
 * suits the player's account.
 */
#include "resources/loaders/TileModelLoader.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/KuaiTable.h"
#include "data/tables/WeaponTable.h"
#include "shell/debug/Commands.h"

namespace skip {

// From the next song on: "stones 5007".
static const RegisteredCommand stones{
    88, "stones", [](int look) { gameState().mAccount->SelectedKuaiId = look; }};

TileModelLoader::TileModelLoader() {
  for (const Held<KuaiData>& look : KuaiTable::Instance().GetAllItem())
    for (const std::string& name : look->KuaiName())
      kuaiDic[name] = engine().templates->Load("song/stones/" + name);
}

Template TileModelLoader::Selected() const {
  const PlayerAccount& account = *gameState().mAccount;
  Held<KuaiData> look = KuaiTable::Instance().GetItem(account.SelectedKuaiId);
  const WeaponRef worn = WeaponTable::Instance().GetItem(account.SelectedWeaponId);
  // What is worn counts only while the chosen look is kFirst. If several rows share its Info, the
  // last one wins.
  if (worn && account.SelectedKuaiId == KuaiData::kFirst)
    for (const Held<KuaiData>& own : KuaiTable::Instance().GetAllItem())
      if (own->Info == worn->Info) look = own;
  // Still kFirst here means that no row matched, or that the matching one is kFirst itself.
  if (look && look->Id == KuaiData::kFirst) return nullptr;
  const auto names = look ? look->KuaiName() : std::vector<std::string>();
  // Only the first name of a look is used.
  const auto known = names.empty() ? kuaiDic.end() : kuaiDic.find(names.front());
  return known == kuaiDic.end() ? nullptr : known->second;
}

}  // namespace skip
