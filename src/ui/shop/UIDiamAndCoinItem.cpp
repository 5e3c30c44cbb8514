/*
 * Fills the gem page with packs that are earned by rewarded ads, and puts the coin item after
 * them. The group creates one item per offer, and each item looks up its pack. A tap on "get" asks
 * for an ad with the item itself as receiver; OnAdRewarded then counts that ad and pays the gems
 * only if AddAdTimes reports the pack complete.
 */
#include "ui/shop/UIDiamAndCoinItem.h"

#include "data/account/PlayerAccount.h"
#include "data/account/ShopAdRecords.h"
#include "data/state/GameState.h"
#include "engine/ui/Image.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/TextKeys.h"
#include "shell/doors/Screens.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/shop/UIResPromItem.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/text/Amount.h"

namespace skip {

static const Registered<UIDiamAndCoinItem> registered{"UIDiamAndCoinItem"};
static const Registered<UIDiamAndCoinGroup> registeredGroup{"UIDiamAndCoinGroup"};

// The old children go first, so that new data does not stand below a second copy of the list. The
// loop ends only because Destroy lowers ChildCount.
void UIDiamAndCoinGroup::OnUpdate() {
  while (object().ChildCount() > 0) object().Child(0).Destroy();
  for (const Held<ShopGroupData>& offer : Data())
    UIWidget::Create<UIDiamAndCoinItem>(&object()).SetData(offer);
  UIWidget::Create<UIResPromItem>(&object());
}

void UIDiamAndCoinItem::Initialize() {
  OnClick("get", [this] {
    screens().SetInputMask(true);  // until the answer
    GameFlow::ShowRewardAd(RewardAdType::FreeDiamonds, {}, this, "gem_pack");
    AnalyticHelper::QVFireEvent(AnalyticsEventId::ADV_btn, {{"place", "gem_pack"}});
  });
}

void UIDiamAndCoinItem::OnUpdate() {
  pack = InPurchaseTable::Instance().GetItem(Data()->productID);
  // An offer without a pack hides its item, and the lines below need the pack.
  SetActive(static_cast<bool>(pack));
  if (!pack) return;
  SetText("amount", "+" + AmountText(pack->amount));
  Need<Image>("picture").SetSprite(SpriteManager::GetSprite(pack->imageName));
  SetShown("hot", pack->isHot == 1);
  const int times = gameState().mshopInChina->TimesNeeded(pack->productID);
  if (times > 1) SetWords("how", TextKeys::HouseCards, times);
  ShowProgress();
}

void UIDiamAndCoinItem::ShowProgress() {
  SetText("progress", gameState().mshopInChina->GetAdTimes(pack->productID));
}

void UIDiamAndCoinItem::OnAdRewarded() {
  screens().SetInputMask(false);
  // Counted before the text is drawn, so that the progress includes this ad.
  const bool complete = gameState().mshopInChina->AddAdTimes(pack->productID);
  ShowProgress();
  if (!complete) return;
  gameState().mAccount->Gem += pack->amount;
  TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(TrackMoverManager::kGems, 4,
                                                                    Need("picture").Position());
}

}  // namespace skip
