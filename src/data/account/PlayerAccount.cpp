/*
 * Holds the player's account: the record that a new player starts with, the pebble and skins put
 * on, and the way from stars and crowns to experience and levels. Stars and crowns are turned into
 * experience by Earn, at the rate of the current level's row, and CheckLevelUp exchanges
 * experience for levels. That row, expData, is set by Init and must move along with Level. Several
 * methods are static and reach the account through the game state.
 */
#include "data/account/PlayerAccount.h"

#include <nlohmann/json.hpp>

#include "data/account/Pebbles.h"
#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SmallTables.h"
#include "data/tables/TableParser.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "shell/MessageNames.h"
#include "shell/core/GameLog.h"
#include "shell/core/GameUtil.h"

namespace skip {
namespace {

using Json = nlohmann::json;

std::string SkinKey(int index) { return FormatText("Account.SelectedSkin{0}", index); }

}  // namespace

// Ties each key of the package's record to the member it fills; Read goes through this list, so a
// key that is not here is ignored.
const std::vector<Column>& AccountRecord::Columns() {
  static const std::vector<Column> columns{{"Name", &AccountRecord::Name},
                                           {"AvatarUrl", &AccountRecord::AvatarUrl},
                                           {"Vip", &AccountRecord::Vip},
                                           {"Level", &AccountRecord::Level},
                                           {"Exp", &AccountRecord::Exp},
                                           {"Gem", &AccountRecord::Gem},
                                           {"CostGem", &AccountRecord::CostGem},
                                           {"TotalGem", &AccountRecord::TotalGem},
                                           {"TotalStar", &AccountRecord::TotalStar},
                                           {"newTotalStar", &AccountRecord::newTotalStar},
                                           {"ResCoin", &AccountRecord::ResCoin},
                                           {"CostResCoin", &AccountRecord::CostResCoin},
                                           {"TotalResCoin", &AccountRecord::TotalResCoin}};
  return columns;
}

AccountRecord AccountRecord::Read() {
  AccountRecord record;
  // Parsing is told not to throw: a missing or broken text gives a value that is no object, and
  // the record keeps its defaults.
  const Json json =
      Json::parse(engine().package->Text("data/account").value_or(""), nullptr, false);
  if (!json.is_object()) {
    GameLog::Error("There is no record of a new player's account in the package");
    return record;
  }
  // A member that is missing or of another kind leaves its value as it is.
  for (const Column& column : Columns())
    if (const auto value = json.find(column.name); value != json.end())
      column.fill(&record, value->is_string() ? value->get<std::string>() : value->dump());
  return record;
}

PlayerAccount::PlayerAccount() { BeginDay(); }

// Does nothing more on the same day, so it can be called repeatedly without losing the count.
void PlayerAccount::BeginDay() {
  if (!GameUtil::IsNewerDay(Now(), BoundsTime)) return;
  GoBoundsNum = 0;
  BoundsTime = Now();
}

void PlayerAccount::Init() {
  // The default skin is unlocked and owned at every start, whatever was saved.
  if (const auto skin = ShopSkinTable::Instance().GetItem(ShopSkinData::kDefault)) {
    skin->SetIsUnlock(1);
    skin->IsOwn() = 1;
  }
  expData = LevelExpTable::Instance().GetItem(Level);
}

// Must run while the old pebble is still selected, since it notes that one for ShowPebble. The new
// number passes through unchanged.
std::optional<int> PlayerAccount::TakeOffPebble(int next) {
  PlayerAccount& account = *gameState().mAccount;
  account.takenOff = account.SelectedWeaponId;
  const auto pebble = WeaponTable::Instance().GetItem(account.takenOff);
  // Only an owned pebble is noted here: whoever wears 1, tries 2 and then tries 3 still has 1 to
  // go back to.
  if (pebble && pebble->IsOwn()) account.WornBeforeTrial = account.takenOff;
  return next;
}

void PlayerAccount::ShowPebble(int worn) {
  // The rates come first, so that whoever hears the messages already finds the new ones.
  Pebbles::CountBonus();
  engine().messages->Send(MessageNames::EquipWeapon, worn);
  engine().messages->Send(MessageNames::UpdataShop, gameState().mAccount->takenOff, worn);
}

// A negative number stands for none stored; the need then comes from the row of the current level,
// or is 0 without a row.
int PlayerAccount::ReadNeedUpExp(int stored) {
  const auto& level = gameState().mAccount->expData;
  return stored >= 0 ? stored : level ? level->Exp : 0;
}

// Has to see the old total: going from 10 to 12 earns experience for two stars. After the new
// total is stored, the difference would be 0.
std::optional<int> PlayerAccount::CountStars(int total) {
  PlayerAccount& account = *gameState().mAccount;
  account.Earn(total - account.TotalStar, &LevelExpData::StarToExp);
  return total;
}
std::optional<int> PlayerAccount::CountCrowns(int total) {
  PlayerAccount& account = *gameState().mAccount;
  account.Earn(total - account.TotalCrown, &LevelExpData::CrownToExp);
  return total;
}

// Added to what is there, so that the rest of the last level is not forgotten. A new one counts
// from 0, which takes nothing away.
void PlayerAccount::Earn(int more, float LevelExpData::*each) {
  // `each` picks the column of the level's row, for stars or for crowns. Without a row nothing is
  // earned.
  if (expData && more > 0) Exp += (*expData).*each * static_cast<float>(more);
}

void PlayerAccount::CheckLevelUp(int assigned) {
  if (assigned == 0) return;
  PlayerAccount& account = *gameState().mAccount;
  if (!account.expData) account.Exp = 0;  // the table lacks this level
  const int before = account.Level;
  // Climbs as many levels as the experience pays for. With 250 and levels that cost 100 and 200,
  // one level is gained, 150 remain, and the loop stops at a need of 200.
  while (const Held<LevelExpData> level = account.expData) {
    // Set before the loop may end, so it belongs to the level at which the player stays.
    account.NeedUpExp = level->Exp;
    const auto next = LevelExpTable::Instance().GetItem(account.Level + 1);
    // On the last level of the table there is no next row, and experience goes on gathering
    // without being spent.
    if (!next || account.Exp < static_cast<float>(level->Exp)) break;
    account.Level += 1;
    account.Exp -= static_cast<float>(level->Exp);
    // Stars and crowns are counted afresh within each level.
    account.TotalStar = 0;
    account.TotalCrown = 0;
    account.expData = next;
  }
  // Sent once, however many levels were gained.
  if (account.Level > before) engine().messages->Send(MessageNames::UpdateResource);
}

// Only the first place falls back to the default skin; the second one is 0 until something is
// chosen.
std::array<int, 2> PlayerAccount::GetSelectedSkinId() const {
  return {Saved<int>(SkinKey(0), ShopSkinData::kDefault), Saved<int>(SkinKey(1), 0)};
}
void PlayerAccount::SetSelectedSkinId(int value, int index) {
  // The 0 is merely the default for reading; what is stored is `value`, under a key of its own for
  // each index, such as "Account.SelectedSkin1".
  Saved<int>(SkinKey(index), 0) = value;
}

}  // namespace skip
