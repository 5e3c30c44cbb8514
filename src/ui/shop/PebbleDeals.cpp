/*
 * Decides how a pebble can be had and carries out the deal: for gems, for a level reached, or for
 * watched ads. An ad takes two steps: Ask remembers the pebble and the reward, and OnAdRewarded
 * picks them up and passes them to CountPause, Lend or Raise. Whatever unlocks a pebble for good
 * ends in Keep, which also puts it on.
 */
#include "ui/shop/PebbleDeals.h"

#include "data/account/Pebbles.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/BuffTable.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/core/GameLog.h"
#include "shell/doors/Screens.h"
#include "ui/popups/NotEnoughDiamondWnd.h"

namespace skip {

using enum AnalyticsEventId;

namespace {
// Home can have a row of pebbles, too.
bool AtHome() { return screens().ActiveWindowName() == "MainUIWnd"; }

void ShowAnew(const WeaponData& pebble) {
  engine().messages->Send(MessageNames::UpdataShop, pebble.Id, pebble.Id);
}
}  // namespace

// The order counts: the pebble being worn is Worn even if it is only lent, and one that is
// unlocked or on trial is Owned whatever its lock type says.
PebbleState StateOf(const WeaponData& pebble) {
  if (pebble.Id == gameState().mAccount->SelectedWeaponId) return PebbleState::Worn;
  if (pebble.IsUnlock() == 1 || pebble.IsTrying()) return PebbleState::Owned;
  switch (pebble.Opens()) {
    case ItemLockType::OPEN:
      return PebbleState::Owned;
    case ItemLockType::DIAMOND:
    case ItemLockType::FEATURED:
      return PebbleState::ForGems;
    case ItemLockType::ADVERTISEMENT:
      return PebbleState::ForCards;
    case ItemLockType::TRIALS:
      return PebbleState::ToTry;
    case ItemLockType::DIAMOND_OR_TRIALS:
      return PebbleState::GemsOrTry;
    case ItemLockType::LEVEL:
      return PebbleState::AtLevel;
    // A known type that is not offered here, so it gives NotHere without the error that an unknown
    // one logs.
    case ItemLockType::VIP:
      break;
    default:
      GameLog::Error("Nothing opens pebble {0}: it has the unlock type {1}", pebble.Id,
                     pebble.UnlockType);
  }
  return PebbleState::NotHere;
}

bool CanRise(const WeaponData& pebble) {
  const auto buff = BuffTable::Instance().GetItem(pebble.BonusBuff());
  // A pebble on trial does not count here, though StateOf calls it Owned.
  return pebble.IsUnlock() == 1 && buff && !buff->IsMaxLevel();
}

int PebbleDeals::Needed(const WeaponData& pebble) {
  switch (pebble.Opens()) {
    case ItemLockType::ADVERTISEMENT:
    case ItemLockType::TRIALS:
      return pebble.GetUnlockNum(0);
    case ItemLockType::DIAMOND_OR_TRIALS:
      // With two ways to open it, number 0 is the price in gems, which Buy reads, and number 1 the
      // count of trials.
      return pebble.GetUnlockNum(1);
    default:
      return 1;  // its number counts gems or levels, and a page may give it for a pause
  }
}

int PebbleDeals::Thanks(const WeaponData& pebble) {
  // Two coins for each pause needed: 6 for a pebble that takes three, and none outside the Thanks
  // group.
  return gameState().OtherChannel == TestGroups::Thanks ? 2 * Needed(pebble) : 0;
}

void PebbleDeals::Keep(const WeaponRef& pebble, int gems) {
  // Only a pebble paid for with gems gets a receipt.
  if (gems > 0) Pebbles::KeepReceipt(pebble->Id, gems);
  pebble->SetIsUnlock(1);
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  gameState().mAccount->SelectedWeaponId = pebble->Id;
  // Sent last, so that whoever listens finds the pebble unlocked and selected.
  engine().messages->Send(MessageNames::UnlockEquipUI, pebble->Id);
}

void PebbleDeals::Buy(const WeaponRef& pebble) {
  // Asked before PayCost, or the same pebble would be paid for twice.
  if (pebble->IsUnlock() == 1) return;  // a second tap
  const int price = pebble->GetUnlockNum(0);
  if (GameFlow::PayCost(CostType::Gem, price)) {
    AnalyticHelper::QVEquipEvent(btn_shop_diamondunlock, std::to_string(pebble->Id));
    return Keep(pebble, price);
  }
  // InitData needs the window's instance, so it runs from the callback given to OpenWnd; the
  // lambda holds its own reference to the pebble.
  GameFlow::OpenWnd<NotEnoughDiamondWnd>([pebble] {
    NotEnoughDiamondWnd::Instance().InitData(NotEnoughDiamondWnd::Weapon, pebble->Id);
  });
}

void PebbleDeals::Claim(const WeaponRef& pebble) {
  // Here number 0 is a count of stars or crowns to be reached; nothing is deducted.
  if (gameState().mAccount->GetUnlockStarOrCrownNum() < pebble->GetUnlockNum(0)) return;
  Keep(pebble);
  AnalyticHelper::QVEquipEvent(btn_gamebegin_future, std::to_string(pebble->Id));
}

// --- for a quiet pause each

void PebbleDeals::Ask(const WeaponRef& pebble, Reward wanted) {
  // OnAdRewarded gets no arguments, so what was asked for has to be kept here until then.
  asked = pebble;
  reward = wanted;
  screens().SetInputMask(true);  // until the answer
  AnalyticHelper::QVEquipEvent(wanted == Reward::Level ? btn_weapon_lvup
                               : AtHome()              ? btn_MainWeapon_adunlock
                                                       : btn_shop_adunlock,
                               std::to_string(pebble->Id));
  for (const AnalyticsEventId event : {AD, ADV_btn})
    AnalyticHelper::QVFireEvent(event, {{"place", "pebble"}});
  GameFlow::ShowRewardAd(RewardAdType::UnlockEquip, {}, this, "pebble");
}

void PebbleDeals::OnAdRewarded() {
  screens().SetInputMask(false);
  // Emptied as it is read, so that a second answer without a new Ask gives nothing. The input mask
  // is lifted before that check and so in either case.
  const WeaponRef pebble = std::exchange(asked, nullptr);
  if (!pebble) return;
  if (reward == Reward::Unlock) CountPause(pebble, Needed(*pebble));
  // Whole needs a single pause, whatever number the pebble itself asks for.
  if (reward == Reward::Whole) CountPause(pebble, 1);
  if (reward == Reward::Trial) Lend(pebble);
  if (reward == Reward::Level) Raise(pebble);
  AnalyticHelper::QVEquipEvent(reward == Reward::Level ? btn_weapon_lvup_success
                               : AtHome()              ? btn_MainWeapon_adunlock_success
                                                       : btn_shop_adunlock_success,
                               std::to_string(pebble->Id));
}

void PebbleDeals::CountPause(const WeaponRef& pebble, int needed) {
  gameState().SetShopSkinUnlockProgress(pebble->Id);
  // With 3 needed, the first two pauses only refresh the display; the third adds the coins and
  // keeps the pebble.
  if (gameState().GetShopSKinUnlockProgress(pebble->Id) < needed) return ShowAnew(*pebble);
  // Added before Keep, whose message then finds the coins already there.
  gameState().mAccount->ResCoin += Thanks(*pebble);
  Keep(pebble);
}

void PebbleDeals::Lend(const WeaponRef& pebble) {
  pebble->TryTimes() += 1;
  pebble->LastTryDateTime() = Now();
  AnalyticHelper::QVFireEvent(btn_diamondsword_try_success);
  // The trial just counted is included: with 3 needed, the first two lend the pebble and the third
  // makes it the player's own.
  if (pebble->TryTimes() >= Needed(*pebble)) {
    AnalyticHelper::QVFireEvent(unlock_diamondsword);
    return Keep(pebble);
  }
  // Put on without SetIsUnlock, so it stays a loan.
  gameState().mAccount->SelectedWeaponId = pebble->Id;
}

void PebbleDeals::Raise(const WeaponRef& pebble) {
  const auto buff = BuffTable::Instance().GetItem(pebble->BonusBuff());
  if (!buff) return;
  buff->BuffUpLevel();
  // Counted after the level has gone up and before the display is refreshed, so that both use the
  // new level.
  Pebbles::CountBonus();
  ShowAnew(*pebble);
}

}  // namespace skip
