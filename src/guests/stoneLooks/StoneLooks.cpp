/*
 * Sells and lends looks for the stones of the road, and dyes the stones with the chosen one. The
 * choice is a single id in the player's account: the shop items write it, and Laid reads it for
 * both the shop and the stones. Each change ends in StoneSkinGroup::ShowAnew, which redraws all
 * items, so that the look worn before loses its frame.
 */
#include "guests/stoneLooks/StoneLooks.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/core/Schedule.h"
#include "engine/render/Material.h"
#include "engine/ui/Image.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/util/FileUtil.h"
#include "shell/util/Format.h"
#include "ui/text/Amount.h"

namespace skip {
namespace {

bool IsThePlayers(const KuaiData& look) {
  return look.Opens() == ItemLockType::OPEN || look.IsUnlock() == 1 || look.IsTrying();
}

// What the road wears. A look that was only lent goes back.
Held<KuaiData> Laid() {
  // A reference to the account's own value: putting back the first look below changes the saved
  // choice, even when a shop item is merely being redrawn.
  Saved<int>& chosen = gameState().mAccount->SelectedKuaiId;
  const auto look = KuaiTable::Instance().GetItem(chosen);
  if (look && IsThePlayers(*look)) return look;
  chosen = KuaiData::kFirst;
  return KuaiTable::Instance().GetItem(chosen);
}

// Colours the stones of a song.
class StoneDye : public Component {
 public:
  MaterialRef stone;

  void OnCreated() override {
    // Read once, when the stone is created; a look chosen later shows on stones created after
    // that.
    const auto look = Laid();
    const Color dye = AppUtil::HexToColor(look ? look->ColorFileName : "");  // none: clear
    stone->Set("dye", dye);
    stone->Set("dyed", dye.a);
  }
};

const Registered<StoneDye> registeredDye{"StoneDye", {Field("stone", &StoneDye::stone)}};
const Registered<StoneSkinItem> registered{"StoneSkinItem"};
const Registered<StoneSkinGroup> registeredGroup{"StoneSkinGroup"};

}  // namespace

void StoneSkinItem::Initialize() {
  OnClick("equip", [this] { Lay(); });
  OnClick("cost", [this] { Buy(); });
  OnClick("try",
          [this] { GameFlow::ShowRewardAd(RewardAdType::UnlockEquip, {}, this, "stone_look"); });
}

void StoneSkinItem::OnUpdate() {
  const KuaiData& look = *Data();
  // Laid comes to the first look here if the chosen one's loan has run out.
  const bool laid = Laid() == Data(), has = IsThePlayers(look);
  object().SetName(std::to_string(look.Id));
  Need<Image>("picture").SetSprite(look.IconStr);
  SetWords("name", look.Name);
  SetShown("offered", !has && KuaiTable::Instance().GetInsertWeapon() == Data());
  SetShown("frame", laid);
  SetShown("worn", laid);
  SetShown("equip", has && !laid);
  SetShown("cost", !has && look.Opens() == ItemLockType::DIAMOND);
  SetText("price", AmountText(look.GetUnlockNum(0)));
  const bool toTry = !has && look.Opens() == ItemLockType::TRIALS && adverts().AreOffered();
  SetShown("try", toTry);
  SetText("tryCount", FormatText("{0}/{1}", look.TryTimes().Get(), look.GetUnlockNum(0)));
  // Each redraw passes here again. Without this, the countdown of an earlier one would go on
  // beside the new one.
  CancelCalls();
  const bool lent = look.IsUnlock() != 1 && look.IsTrying();
  // One label serves both: the clock of a running loan, or the minutes that an advert would bring.
  // They cannot meet, since a look on loan counts as the player's and toTry needs one that is not.
  SetShown("remaining", lent || toTry);
  if (toTry) SetWords("remaining", TextKeys::Minutes, look.TryDuration);
  if (lent) Every(0, 1, [this] { ShowTimeLeft(); });
}

void StoneSkinItem::ShowTimeLeft() {
  const KuaiData& look = *Data();
  // With a loan of 30 minutes begun 12 minutes ago, the clock shows 18 minutes.
  if (look.IsTrying())
    return SetText("remaining", ClockText(std::chrono::minutes(look.TryDuration) -
                                          (Now() - look.LastTryDateTime().Get())));
  // Left to a call of its own, because the redraw cancels this item's calls, and the countdown
  // that is running right now is one of them.
  In(0, [this] { object().GetAbove<StoneSkinGroup>()->ShowAnew(); });
}

void StoneSkinItem::Lay() {
  gameState().mAccount->SelectedKuaiId = Data()->Id;
  object().GetAbove<StoneSkinGroup>()->ShowAnew();
}

void StoneSkinItem::Keep() {
  Data()->SetIsUnlock(1);
  GameFlow::PlaySound(GameConst::Sound_Unlock);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::skin_diamondunlock, {{"stones", Data()->Id}});
}

void StoneSkinItem::Buy() {
  if (Data()->IsUnlock() == 1) return;  // a second tap
  // Nothing has changed yet if the payment fails.
  if (!GameFlow::PayCost(CostType::Gem, Data()->GetUnlockNum(0)))
    return GameFlow::ShowToast(TextKeys::NotEnoughGems);
  Keep();
  Lay();
}

void StoneSkinItem::OnAdRewarded() {
  Data()->TryTimes() += 1;
  Data()->LastTryDateTime() = Now();
  // The loan that fills the count makes the look the player's: with 3 needed and 2 had, this one
  // keeps it.
  if (Data()->TryTimes() >= Data()->GetUnlockNum(0)) Keep();
  // Last, after the loan or the unlocking is written: the redraw asks Laid, which would put the
  // first look back if this one were not the player's yet.
  Lay();
}

void StoneSkinGroup::OnCreated() {
  for (const auto& look : KuaiTable::Instance().GetAllItem())
    Create<StoneSkinItem>(&Need("looks")).SetData(look);
  engine().messages->Listen(MessageNames::UpdataAllSkinAndWeapon, *this, &StoneSkinGroup::ShowAnew);
}

void StoneSkinGroup::ShowAnew() {
  std::vector<StoneSkinItem*> looks;
  object().CollectBelow(looks, true);  // the shop may be hidden
  // The same data again, to have each item run its OnUpdate.
  for (StoneSkinItem* look : looks) look->SetData(look->Data());
}

}  // namespace skip
