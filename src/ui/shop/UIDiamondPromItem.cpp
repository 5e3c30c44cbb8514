/*
 * Pays 20 gems for one rewarded ad. The tap only hands this widget to ShowRewardAd as receiver;
 * the gems are added in OnAdRewarded, which also starts the flight of gems from the button.
 */
#include "ui/shop/UIDiamondPromItem.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/ui/Button.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/text/Amount.h"

namespace skip {

static const Registered<UIDiamondPromItem> registered{"UIDiamondPromItem"};

namespace {
// The label and the payment both read this number, so they stay equal when it changes.
constexpr int kGems = 20;
}

void UIDiamondPromItem::Initialize() {
  SetText("freeAmount", "+" + AmountText(kGems));
  object().Get<Button>()->clicked.Add(*this, [this] {
    GameFlow::ShowRewardAd(RewardAdType::FreeDiamonds, {}, this, "shop_gems");
    AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_shop_freecoins);
  });
}

void UIDiamondPromItem::OnAdRewarded() {
  gameState().mAccount->Gem += kGems;
  TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(TrackMoverManager::kGems, 4,
                                                                    object().Position());
}

}  // namespace skip
