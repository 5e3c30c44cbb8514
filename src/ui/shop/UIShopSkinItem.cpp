/*
 * Draws the ornaments and lets the player buy, borrow, put on and take off each of them. The group
 * creates a card for every table entry with a template name, and a card works out its buttons from
 * whether the ornament is owned, lent or worn. Buying and borrowing end in Wear, which stores the
 * choice for the ornament's position and has the group redraw its cards, since the one worn before
 * changes too.
 */
#include "ui/shop/UIShopSkinItem.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/ui/Image.h"
#include "gameplay/ball/BallCtrl.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "ui/popups/NotEnoughDiamondWnd.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/text/Amount.h"

namespace skip {

static const Registered<UIShopSkinItem> registered{"UIShopSkinItem"};
static const Registered<UIShopSkinGroup> registeredGroup{"UIShopSkinGroup"};

void UIShopSkinItem::Initialize() {
  OnClick("equipButton", [this] { Wear(GetProductId()); });
  OnClick("takeOff", [this] { Wear(0); });
  OnClick("costButton", [this] { OnClickCostButton(); });
  OnClick("tryAdButton",
          [this] { GameFlow::ShowRewardAd(RewardAdType::UnlockEquip, {}, this, "ornament"); });
}

void UIShopSkinItem::OnUpdate() {
  const ShopSkinData& skin = *Data();
  const bool owned = skin.IsUnlock() == 1, lent = skin.IsTrying();
  // One ornament is selected per position. Being selected is not enough: once a trial is over, the
  // ornament no longer counts as worn, even if the account still names it.
  const bool worn =
      (owned || lent) && gameState().mAccount->GetSelectedSkinId().at(
                             static_cast<std::size_t>(skin.position)) == skin.productID;
  Need<Image>("skinImage").SetSprite(SpriteManager::GetSprite(skin.imageName));
  SetWords("titleText", skin.Title);
  SetWords("descText", skin.desc);
  SetText("cost", AmountText(skin.cost));
  SetText("tryLength", "+" + ClockText(std::chrono::minutes(skin.tryTime)));
  SetShown("limitedMark", skin.islimited == 1);
  SetShown("equippedEdge", worn);
  SetShown("takeOff", worn && skin.position != 0);  // the first place is never bare
  SetShown("equipButton", !worn && (owned || lent));
  SetShown("boughtMark", skin.IsOwn() == 1);  // the evening pass only lends it
  SetShown("costButton", !owned);
  SetShown("tryAdButton", !owned && !lent && skin.canTry == 1);
  // Each redraw would otherwise start one more clock beside the old one.
  CancelCalls();
  if (lent && !owned) Every(0, 1, [this] { ShowTimeLeft(); });
}

void UIShopSkinItem::ShowTimeLeft() {
  const ShopSkinData& skin = *Data();
  if (!skin.IsTrying()) {
    // Return leads to OnUpdate and its CancelCalls, which would cancel this repeating call while
    // it is still running. In(0) lets it finish first.
    In(0, [this] { Return(); });
    return;
  }
  // The time left takes the place of the description: lent for 30 minutes and begun 12 minutes
  // ago, it shows 18 minutes.
  SetText("descText",
          ClockText(std::chrono::minutes(skin.tryTime) - (Now() - skin.tryPlayTime().Get())));
}

// What was lent goes back.
void UIShopSkinItem::Return() {
  const ShopSkinData& skin = *Data();
  const auto worn = gameState().mAccount->GetSelectedSkinId();
  // If something else is worn in this position by now, that choice stays and only the card is
  // redrawn. Otherwise position 0 falls back to kDefault, and any other position is left bare with
  // 0.
  if (worn.at(static_cast<std::size_t>(skin.position)) != skin.productID) return OnUpdate();
  Wear(skin.position == 0 ? ShopSkinData::kDefault : 0);
}

void UIShopSkinItem::Wear(int productId) {
  // Stored first, because the redraw at the end reads the selection back from the account.
  gameState().mAccount->SetSelectedSkinId(productId, Data()->position);
  if (BallCtrl* pebble = BallCtrl::Find()) pebble->SetOrnament();
  if (auto* group = object().GetAbove<UIShopSkinGroup>()) group->ReSkin();
}

void UIShopSkinItem::OnClickCostButton() {
  const int id = GetProductId();
  if (Data()->IsUnlock() == 1) return;  // a second tap
  // Payment comes before the unlock: if it fails, the ornament stays as it was, and a window about
  // the missing gems opens.
  if (!GameFlow::PayCost(CostType::Gem, Data()->cost)) {
    AnalyticHelper::QVFireEvent(AnalyticsEventId::show_nodiamond, {{"id", id}});
    AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_main_freediamond);
    return GameFlow::OpenWnd<NotEnoughDiamondWnd>(
        [id] { NotEnoughDiamondWnd::Instance().InitData(NotEnoughDiamondWnd::Skin, id); });
  }
  Data()->SetIsUnlock(1);
  // Set as well as the unlock, since "boughtMark" goes by IsOwn alone.
  Data()->IsOwn() = 1;
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::skin_diamondunlock, {{"ornament", id}});
  Wear(id);
}

void UIShopSkinItem::OnAdRewarded() {
  // The start must be stored before Wear, whose redraw asks whether the trial is running and
  // counts the time from here.
  Data()->tryPlayTime() = Now();
  AnalyticHelper::QVFireEvent(AnalyticsEventId::skin_adunlock, {{"ornament", GetProductId()}});
  Wear(GetProductId());
}

// --- all of them

void UIShopSkinGroup::OnCreated() {
  for (const auto& skin : ShopSkinTable::Instance().GetAllItem())
    if (!skin->templateName.empty()) Create<UIShopSkinItem>(&object()).SetData(skin);
  constexpr int kTitleAlone = 1;
  // The title is a child, too: a count of 1 means that no ornament was added, and the group hides.
  object().SetActive(object().ChildCount() > kTitleAlone);
  engine().messages->Listen(MessageNames::UpdataAllSkinAndWeapon, *this, &UIShopSkinGroup::ReSkin);
}

void UIShopSkinGroup::ReSkin() {
  std::vector<UIShopSkinItem*> items;
  object().CollectBelow(items, true);  // the shop may be hidden
  // Giving a card its own data again makes it run OnUpdate.
  for (UIShopSkinItem* item : items) item->SetData(item->Data());
}

}  // namespace skip
