/*
 * Works out what the pebbles add to gems and points, and keeps a saved list of what was paid for
 * them. KeepReceipt appends to that list; GiveBackLost goes through it, returns the price of
 * pebbles that the table no longer has, and keeps the other pairs.
 */
#include "data/account/Pebbles.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/BuffTable.h"
#include "data/tables/TableParser.h"
#include "shell/GameTuning.h"
#include "shell/core/GameLog.h"
#include "shell/util/Format.h"

namespace skip {
namespace {

// "4005|700|4010|1900": a pebble and its price, one after the other.
Saved<std::string> Receipts() { return Saved<std::string>("Account.PebblesPaid"); }

// "4005|700" with 4010 and 1900 becomes "4005|700|4010|1900"; the first pair gets no bar before
// it.
std::string WithReceipt(const std::string& receipts, int pebbleId, int gems) {
  return FormatText("{0}{1}{2}|{3}", receipts, receipts.empty() ? "" : "|", pebbleId, gems);
}

}  // namespace

int Pebbles::BonusOf(const WeaponData& pebble) {
  if (!pebble.ExistBuff()) return 0;
  const int id = pebble.BonusBuff();
  const auto buff = BuffTable::Instance().GetItem(id);
  // Without a row in the buff table the number itself is the bonus: 5 then means 5 per cent.
  return buff ? buff->GetLevelValueByLevel(buff->GetCurrenLevel()) : id;
}

// Counts from zero each time, so it may be called as often as needed. A pebble that is both
// unlocked and worn counts once.
void Pebbles::CountBonus() {
  const Held<PlayerAccount>& account = gameState().mAccount;
  const int worn = account ? account->SelectedWeaponId.Get() : WeaponData::kFirst;
  int gems = 0, points = 0;
  for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
    if (pebble->IsUnlock() == 1 || pebble->Id == worn)
      (pebble->GunType == 0 ? gems : points) += BonusOf(*pebble);
  // Bonuses are added, not multiplied: 10 and 5 per cent give a rate of 1.15.
  gameTuning().AddGoldGetRate = 1 + static_cast<float>(gems) * 0.01f;
  gameTuning().AddScoreGetRate = 1 + static_cast<float>(points) * 0.01f;
}

void Pebbles::KeepReceipt(int pebbleId, int gems) {
  Receipts() = WithReceipt(Receipts(), pebbleId, gems);
}

void Pebbles::GiveBackLost() {
  const WeaponTable& table = WeaponTable::Instance();
  if (table.GetAllCount() == 0) return;  // the table itself is lost, not its pebbles
  PlayerAccount& account = *gameState().mAccount;
  const std::vector<int> receipts = ArrayParser::IntArray(Receipts().Get());
  std::string kept;
  int gems = 0;
  // Goes by pairs; a single number left at the end is passed over.
  for (std::size_t i = 0; i + 1 < receipts.size(); i += 2) {
    if (table.ContainsItem(receipts[i])) {
      kept = WithReceipt(kept, receipts[i], receipts[i + 1]);
      continue;
    }
    gems += receipts[i + 1];
    WeaponData lost;
    lost.Id = receipts[i];
    lost.SetIsUnlock(0);  // should it ever come back, it is for sale again
    GameLog::Warn("Pebble {0} is gone; its {1} gems come back", receipts[i], receipts[i + 1]);
  }
  // The returned pairs leave the receipts along with the payment, or each start would pay for them
  // again. If 4010 is missing from "4005|700|4010|1900", then "4005|700" is kept and 1900 gems
  // come back.
  if (gems > 0) {
    Receipts() = kept;
    account.Gem += gems;
  }
  // Checked even when nothing was paid back, since a pebble without a receipt may be missing too.
  if (!table.ContainsItem(account.SelectedWeaponId)) account.SelectedWeaponId = WeaponData::kFirst;
}

}  // namespace skip
