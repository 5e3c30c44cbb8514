/*
 * Presents a found pebble, either as a gift or in return for a rewarded advert. Init decides which
 * and has to run before the take button is used; both ways meet in GetBall.
 */
#include "ui/result/DiscoverBallWnd.h"

#include "data/state/GameState.h"
#include "engine/core/Log.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/FixedKeys.h"
#include "ui/parts/UI3DItem.h"
#include "ui/shop/PebbleDeals.h"
#include "ui/text/LocalizationText.h"

namespace skip {

static const RegisteredWindow<DiscoverBallWnd> registered{"DiscoverBallWnd"};

void DiscoverBallWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal | WindowStyle::BackgroundBlur;
  gameState().isUnLockShop = true;  // there is more than one to choose from now
  OnClick("take", [this] { OnClickTake(); });
  OnClick("close", [this] { Close(); });
}

void DiscoverBallWnd::Init(const WeaponRef& found) {
  if (!found) {
    Log::Error("A pebble was found that no table knows");
    return Close();
  }
  weapon = found;
  // Worked out before SetIsUnlock below can change the answer, and kept for OnClickTake. A pebble
  // already unlocked never asks for a card.
  asksForCard = OpenNum() >= 2 && weapon->IsUnlock() == 0;
  // Leaving here keeps the pebble's question mark and lock as they were.
  if (asksForCard && !adverts().AreOffered()) return Close();  // it would stay out of reach
  weapon->SetisWenHao(false);
  const std::string id = std::to_string(weapon->Id);
  Need<LocalizationText>("pebbleName").ChangeKey(std::string(SharedTexts::WeaponNamePrefix) + id);
  ShowRank(Need("ranks"), *weapon);
  Need<UI3DItem>("stand").SetObject(*weapon);

  SetShown("cardMark", asksForCard);
  // A gift is unlocked as soon as it is shown, so closing without taking it does not lose it.
  if (!asksForCard) weapon->SetIsUnlock(1);
}

void DiscoverBallWnd::OnClickTake() {
  if (!asksForCard) {
    AnalyticDataHelper::Track("pebble_found", {{"how", "gift"}, {"pebble", weapon->Id}});
    return GetBall();
  }
  GameFlow::ShowRewardAd(RewardAdType::Continue, {}, this, "pebble_found");
}

void DiscoverBallWnd::OnAdRewarded() {
  AnalyticDataHelper::Track("pebble_found", {{"how", "card"}, {"pebble", weapon->Id}});
  GetBall();
}

void DiscoverBallWnd::GetBall() {
  PebbleDeals::Keep(weapon);
  Close();
}

}  // namespace skip
