/*
 * Leaving the shop may open a window that gives three pebbles for one advert.
 * SkinBundle::OnDisabled checks the saved answer and day, then after a short wait hands Offer to
 * GameFlow; Offer looks at the screen, the pebbles and the adverts before it opens the window. The
 * window keeps the list that its cards show, so the advert pays out exactly those three.
 * BundleOffer is made afresh wherever it is needed, as its state lies in the saved values.
 */
#include "guests/skinBundle/SkinBundleWnd.h"

#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "hub/GameFlow.h"
#include "hub/Popups.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/core/GameUtil.h"
#include "shell/doors/Adverts.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/parts/RewardIconData.h"
#include "ui/parts/UI3DItem.h"
#include "ui/shop/PebbleDeals.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const RegisteredWindow<SkinBundleWnd> registeredWindow{"SkinBundleWnd"};
static const Registered<SkinBundle> registered{"SkinBundle"};
static const Registered<BundleCard> registeredCard{"BundleCard"};

namespace {
constexpr int kPebbles = 3;
constexpr float kUntilHomeStands = 0.3f;
}  // namespace

void SkinBundle::OnDisabled() {
  const BundleOffer offer;
  if (offer.answered == 1 || !GameUtil::IsNewerDay(Now(), offer.shown) || !UIRoot::Instance())
    return;
  // The wait is set on UIRoot, since this component is just being disabled.
  UIRoot::Instance()->In(kUntilHomeStands, [] { GameFlow::LetOnePopUp(Offer); });
}

bool SkinBundle::Offer() {
  const std::vector<WeaponRef> pebbles = WeaponTable::Instance().GetAnyTypeItem(kPebbles, "B");
  const Window* home = MainUIWnd::GetWindow();
  if (!home || WindowManager::ActiveWindow() != home ||
      static_cast<int>(pebbles.size()) < kPebbles || !adverts().AreOffered())
    return false;
  // Noted only when every check has passed: after a refusal above, leaving the shop again on the
  // same day can still bring the offer.
  BundleOffer().shown = Now();
  GameFlow::OpenWnd<SkinBundleWnd>([&] { SkinBundleWnd::Instance().InitData(pebbles); });
  return true;
}

void BundleCard::ShowPebble(const WeaponData& pebble) {
  RewardIconData(RewardIconType::Weapon, pebble.Id).ShowOn(*this, "picture", "name");
  ShowRank(Need("ranks"), pebble);
  ShowBonusMark(*this, pebble);
}

void SkinBundleWnd::OnCreate() {
  ScaleShow();
  OnClick("get", [this] { OnClickGet(); });
  for (const char* control : {"close", "veil"})
    OnClick(control, [this, isAnswer = control == std::string_view("close")] {
      AnalyticDataHelper::Track("bundle_close");
      // Only the close button is a no for good. A tap on the veil closes too, but the offer may
      // return on a newer day.
      if (isAnswer) BundleOffer().answered = 1;
      Close();
    });
  AnalyticDataHelper::Track("bundle_show");
}

void SkinBundleWnd::InitData(std::vector<WeaponRef> pebbles) {
  SkinList = std::move(pebbles);
  // Reads kPebbles entries without looking at the size; Offer has turned shorter lists away.
  for (int i = 0; i < kPebbles; ++i)
    Need<BundleCard>("card" + std::to_string(i)).ShowPebble(*SkinList[i]);
}

void SkinBundleWnd::OnClickGet() {
  AnalyticDataHelper::Track("bundle_get");
  GameFlow::ShowRewardAd(RewardAdType::RewardGetAll, {}, this, "pebble_bundle");
}

void SkinBundleWnd::OnAdRewarded() {
  BundleOffer().answered = 1;
  for (const WeaponRef& pebble : SkinList) PebbleDeals::Keep(pebble);
  Close();
}

}  // namespace skip
