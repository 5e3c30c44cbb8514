/*
 * Shows the next pebble among the songs and lets the player claim or wear it there. OnUpdate fills
 * in what belongs to the pebble, while ShowWay sets what depends on the player's progress; a shop
 * message repeats just that part and the bonus mark.
 */
#include "guests/songGroups/UIInsertItem.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/parts/UI3DItem.h"
#include "ui/shop/PebbleDeals.h"

namespace skip {

class LevelUpSongWnd;

static const Registered<UIInsertItem> registered{"UIInsertItem"};

void UIInsertItem::Initialize() {
  OnClick("claim", [this] { Get(); });
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::UpdataShop, *this, [this] {
    ShowBonusMark(*this, *Data());  // it may have been raised
    ShowWay();
  });
  // A song begins: its road has a pebble of its own.
  messages.Listen(MessageNames::SetInsertEquipActive, *this, [this](bool active) {
    UI3DItem& stand = Need<UI3DItem>("stand");
    active ? stand.Show() : stand.Fade();
  });
}

void UIInsertItem::OnUpdate() {
  const WeaponData& pebble = *Data();
  Need<UI3DItem>("stand").SetObject(pebble);
  SetWords("name", pebble.Name);
  ShowBonusMark(*this, pebble);
  SetWords("level", TextKeys::UnlockAtLevel, pebble.GetUnlockNum(0));
  ShowWay();
}

// Of a pebble that opens at 20, a player with 19 sees the condition, one with 20 the claim button.
// Once owned, the same button offers to equip it, and while it is worn there is only the worn
// mark.
void UIInsertItem::ShowWay() {
  const bool owned = Data()->IsUnlock() == 1;
  const bool worn = Data()->Id == gameState().mAccount->SelectedWeaponId;
  const bool reached = gameState().mAccount->GetUnlockStarOrCrownNum() >= Data()->GetUnlockNum(0);
  SetShown("worn", worn);
  SetShown("claim", !worn && (owned || reached));
  SetWords("claimLabel", owned ? TextKeys::Equip : TextKeys::Claim);
  SetShown("claimDot", !owned && GameFlow::pebbleDays().hasLevelUpInsert == 0);  // of the first one
  SetShown("condition", !owned && !reached);
}

void UIInsertItem::Get() {
  if (Data()->IsUnlock() == 1) {  // won already, but another one is worn
    gameState().mAccount->SelectedWeaponId = Data()->Id;
    return;
  }
  // Set before the claim, so that a redraw during it would already find the dot gone.
  GameFlow::pebbleDays().hasLevelUpInsert = 1;
  PebbleDeals::Instance().Claim(Data());
  // The same row can be tapped at home or while the level-up window exists; the event tells which.
  AnalyticHelper::QVFireEvent(GameFlow::Exist<LevelUpSongWnd>()
                                  ? AnalyticsEventId::btn_levelup_future
                                  : AnalyticsEventId::btn_main_future,
                              {{"pebble", Data()->Id}});
}

}  // namespace skip
