/*
 * Draws one card of the shelf and carries out the taps on it. OnUpdate turns the offer into a
 * pebble and draws its model, name, rank and price; ShowWeaponView then asks StateOf what can be
 * done, and ShowState shows the controls that fit. Buying, claiming and ads go to PebbleDeals,
 * while Equip writes the choice to the account itself. Messages and the end of a trial lead back
 * to the drawing methods, so the card keeps no state besides its pebble.
 */
#include "ui/shop/UIEquItem.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/util/Format.h"
#include "ui/parts/BallJump.h"
#include "ui/parts/UI3DItem.h"
#include "ui/popups/HintBoxWnd.h"
#include "ui/shop/UITryTime.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const Registered<UIEquItem> registered{"UIEquItem"};

namespace {

using enum PebbleState;

// What stands on the card in each state, and what a tap on it does.
constexpr struct {
  // A state may stand in several rows: GemsOrTry shows both "cost" and "try". NotHere stands in
  // none, so it leaves all of these controls hidden.
  std::string_view control;
  std::initializer_list<PebbleState> states;
} kControls[] = {
    {"worn", {Worn}},       {"equip", {Owned}},          {"cost", {ForGems, GemsOrTry}},
    {"advert", {ForCards}}, {"try", {ToTry, GemsOrTry}}, {"condition", {AtLevel}},
};

constexpr Color kWornFrame{0.36f, 0.88f, 0.9f}, kFrame{0.66f, 0.6f, 0.91f};

bool Contains(std::initializer_list<PebbleState> states, PebbleState state) {
  return std::ranges::find(states, state) != states.end();
}

}  // namespace

void UIEquItem::Initialize() {
  OnClick("blockCast", [this] { OnClickBlockCast(); });
  OnClick("equip", [this] { Equip(); });
  OnClick("cost", [this] { PebbleDeals::Instance().Buy(pebble); });
  OnClick("advert", [this] { PebbleDeals::Instance().Ask(pebble, PebbleDeals::Reward::Unlock); });
  OnClick("try", [this] { PebbleDeals::Instance().Ask(pebble, PebbleDeals::Reward::Trial); });
  OnClick("claim", [this] { PebbleDeals::Instance().Claim(pebble); });
  // It may be won elsewhere, and the evening pass opens all.
  engine().messages->Listen(MessageNames::PebbleOpens, *this, [this](int id) {
    // The message reaches all cards that listen, so each compares the id with its own.
    if (id == GetProductId()) ShowWeaponView();
  });
  engine().messages->Listen(MessageNames::UpdataAllSkinAndWeapon, *this, [this] {
    // ShowWeaponView reads the pebble unchecked, and a card without a valid offer has none.
    if (pebble) ShowWeaponView();
  });
  engine().messages->Listen(MessageNames::UnlockEquipUI, *this, [this](int id) {
    if (id == GetProductId()) Need<ParticleSystem>("unlockEffect").Play();
  });
  OnClick("tryGroup", [this] {
    if (!Need("tryMinutes").ActiveSelf()) return;  // it is not lent
    HintBoxWnd::Show(
        Localization::Name(TextKeys::TryTips, PebbleDeals::Needed(*pebble), pebble->TryDuration));
  });
  Need<UITryTime>("tryTime").SetTimeOverEvent([this] { ShowWeaponView(); });
  engine().messages->Listen(MessageNames::UpdateResource, *this, [this] { ShowPrice(); });
  // Pebbles that share a bonus are raised together.
  engine().messages->Listen(MessageNames::UpdataShop, *this, [this] {
    if (pebble) ShowBonusMark(*this, *pebble);
  });
}

void UIEquItem::OnUpdate() {
  // A product id that is no number is looked up as 0. Where no pebble is found, the card hides
  // itself.
  pebble =
      Data() ? WeaponTable::Instance().GetItem(ParseInt(Data()->productID).value_or(0)) : nullptr;
  SetActive(static_cast<bool>(pebble));
  if (!pebble) return;
  object().SetName(std::to_string(pebble->Id));
  Need<UI3DItem>("normal").SetObject(*pebble);
  SetWords("name", std::string(SharedTexts::WeaponNamePrefix) + std::to_string(pebble->Id));
  ShowRank(Need("ranks"), *pebble);
  ShowPrice();
  ShowWeaponView();
}

// One that the purse does not hold yet is fainter.
void UIEquItem::ShowPrice() {
  if (!pebble) return;
  const int gems = pebble->GetUnlockNum(0);
  auto& price = Need<Text>("price");
  price.SetText(AmountText(gems));
  // With 300 gems a price of 500 is drawn at 0.6; from 500 gems on it is drawn in full.
  // UpdateResource brings the card back here when the purse changes.
  price.SetAlpha(gameState().mAccount->Gem >= gems ? 1 : 0.6f);
}

// The card itself does what costs nothing. What has a price is only looked at: its button buys.
void UIEquItem::OnClickBlockCast() {
  if (!pebble || pebble->isWenHao()) return;
  // The visible controls decide what the tap does, so this follows what ShowState drew last. If
  // neither "equip" nor "claim" is shown, the tap only sends LookAtPebble.
  if (Need("equip").ActiveSelf()) return Equip();
  if (Need("claim").ActiveSelf()) return PebbleDeals::Instance().Claim(pebble);
  engine().messages->Send(MessageNames::LookAtPebble, pebble->Id);
}

void UIEquItem::Equip() {
  // Nothing is drawn here: ShopWnd has the old and the new card redrawn when UpdataShop is sent.
  gameState().mAccount->SelectedWeaponId = pebble->Id;
  AnalyticHelper::QVEquipEvent(AnalyticsEventId::btn_shop_equip, std::to_string(pebble->Id));
}

// Needs a pebble. The listeners of drawn are told last, so that what they add is not overwritten
// by the states set here.
void UIEquItem::ShowWeaponView() {
  const bool unknown = pebble->isWenHao();
  SetShown("normal", !unknown);
  SetShown("mystery", unknown);
  ShowBonusMark(*this, *pebble);
  ShowState(StateOf(*pebble));
  drawn.Tell();
}

void UIEquItem::ShowState(PebbleState state) {
  for (const auto& [control, states] : kControls) SetShown(control, Contains(states, state));
  SetShown("tryLabel", state == ToTry);  // beside a price there is room for its picture only
  // The same number that ShowPrice reads as gems is a level for a pebble in the state AtLevel, and
  // is used as such only there.
  const int level = pebble->GetUnlockNum(0);
  const bool reached = gameState().mAccount->GetUnlockStarOrCrownNum() >= level;
  SetShown("claim", state == AtLevel && reached);
  if (state == AtLevel) {
    // The table above has just shown "condition" for AtLevel, so this must come after it. At level
    // 12, a player with 11 sees the condition, and one with 12 sees "claim" in its place.
    SetShown("condition", !reached);
    SetWords("level", TextKeys::UnlockAtLevel, level);
  }
  Need<BallJump>("model").SetJump(state == Worn);
  SetStatyColor(state);
  ShowTrial(state);
}

void UIEquItem::SetStatyColor(PebbleState state) {
  // The frame has its own colour when worn; otherwise only the alpha differs, 0.7 for an owned
  // pebble and 0.4 for the rest.
  Need<Image>("frame").SetColor(state == Worn ? kWornFrame
                                              : kFrame.WithAlpha(state == Owned ? 0.7f : 0.4f));
}

// How far the player has come with it, and for how long it is lent each time.
void UIEquItem::ShowTrial(PebbleState state) {
  Need<UITryTime>("tryTime").SetTime(pebble);
  const bool lent = Contains({ToTry, GemsOrTry}, state);
  const int needed = PebbleDeals::Needed(*pebble);
  SetText("trial", FormatText("{0}/{1}", pebble->TryTimes(), needed));  // beside the clock
  const int thanks = state == ForCards ? PebbleDeals::Thanks(*pebble) : 0;
  // A pebble for ads shows the group only if there is something to count or to give: needed 1
  // without thanks hides it, needed 3 shows it, and so does needed 1 with thanks of 2.
  const bool counts = lent || (state == ForCards && needed > 1) || thanks > 0;
  SetShown("tryGroup", counts);
  if (!counts) return;
  // Trials are counted on the pebble, ads towards an unlock in the game state under its id. Two of
  // five read "2/5" either way.
  const int done = lent ? pebble->TryTimes() : gameState().GetShopSKinUnlockProgress(pebble->Id);
  SetText("tryCount", FormatText("{0}/{1}", done, needed));
  SetShown("tryMinutes", lent);
  SetWords("tryMinutes", TextKeys::Minutes, pebble->TryDuration);
  SetShown("thanksCoin", thanks > 0);
  SetShown("thanks", thanks > 0);
  SetText("thanks", FormatText("+{0}", thanks));
}

}  // namespace skip
