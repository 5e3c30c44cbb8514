/*
 * Runs the window in which adverts earn the evening pass. A tap on "rest" asks for one advert, and
 * its reward comes back through OnAdRewarded, which adds to the count in mshopInChina. When that
 * count is full, IsVIP is set and the rest of the game is told; otherwise IsTodayShowVIPWndBy2
 * becomes 2, which lets the window offer itself once more that day.
 */
#include "guests/pass/SubscriptionWnd.h"

#include "data/account/ShopAdRecords.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/doors/Screens.h"

namespace skip {

static const RegisteredWindow<SubscriptionWnd> registered{"SubscriptionWnd"};

namespace {
constexpr std::string_view kPass = "evening_pass_3";
}

void SubscriptionWnd::OpenFrom(std::string_view card) {
  AnalyticHelper::QVFireEvent(std::string(card));
  AnalyticDataHelper::Track("subscription_click", {{"window", screens().ActiveWindowName()}});
  GameFlow::OpenWnd<SubscriptionWnd>();
}

void SubscriptionWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  AnalyticHelper::QVFireEvent("show_subscription");
  for (const char* control : {"later", "close"})
    OnClick(control, [this] {
      // A player who has begun to earn the pass is not taken to have refused it, so the time of
      // refusal stays as it was.
      if (gameState().IsTodayShowVIPWndBy2 != 2) gameState().lastVIPNotShowTime = Now();
      GotoPrevWindow();
    });
  OnClick("rest", [this] {
    if (std::exchange(asking, true)) return;
    // The refusal may come when the window has gone, so it holds a Ref that it can test.
    const auto refused = [self = Ref(this)] {
      if (self) self->asking = false;
    };
    GameFlow::ShowRewardAd(RewardAdType::FreeDiamonds, refused, this, "evening_pass");
  });
  engine().messages->Listen(MessageNames::NewDay, Host(), [this] { ShowProgress(); });
  ShowProgress();
}

void SubscriptionWnd::ShowProgress() {
  const bool owned = gameState().IsVIP == 1;
  SetText("restCount", gameState().mshopInChina->GetAdTimes(kPass));
  SetShown("rest", !owned);
  SetShown("owned", owned);
}

void SubscriptionWnd::OnAdRewarded() {
  asking = false;
  if (gameState().mshopInChina->AddAdTimes(kPass)) {
    gameState().IsVIP = 1;
    GameFlow::PlaySound(GameConst::Sound_Unlock);
    GameFlow::NotifyResourcesChanged();
    engine().messages->Send(MessageNames::UpdataAllSkinAndWeapon);
  } else {
    gameState().IsTodayShowVIPWndBy2 = 2;
  }
  // The advert counts even if the window was closed meanwhile; then there is just nothing to draw.
  if (WndObject()) ShowProgress();
}

}  // namespace skip
