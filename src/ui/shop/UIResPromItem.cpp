/*
 * Gives 2 revive coins for one rewarded ad and shows how many the player has. The tap passes this
 * widget as receiver, and OnAdRewarded pays, plays the sound and draws the new amount.
 */
#include "ui/shop/UIResPromItem.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/core/Reports.h"
#include "ui/text/Amount.h"

namespace skip {

static const Registered<UIResPromItem> registered{"UIResPromItem"};

namespace {
constexpr int kCoins = 2;
}

void UIResPromItem::Initialize() {
  OnClick("get", [this] {
    GameFlow::ShowRewardAd(RewardAdType::FreeReviveCoin, {}, this, "revive_coins");
    Reports::Event(AnalyticsEventId::btn_shop_adrevivecoin);
  });
}

void UIResPromItem::OnAdRewarded() {
  gameState().mAccount->ResCoin += kCoins;
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  ShowOwned();
}

// Shows the whole balance, so 3 becomes 5 after an ad.
void UIResPromItem::ShowOwned() { SetText("amount", AmountText(gameState().mAccount->ResCoin)); }

}  // namespace skip
