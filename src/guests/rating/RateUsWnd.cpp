/*
 * Takes a number of stars and acts on it once it is confirmed. A tap on a star comes through
 * UIStarFive to OnRatePicked; confirming with 4 or 5 leads to the store, with 1 to 3 to a toast of
 * thanks.
 */
#include "guests/rating/RateUsWnd.h"

#include "data/state/GameState.h"
#include "guests/rating/UIStarFive.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"

namespace skip {

static const RegisteredWindow<RateUsWnd> registered{"RateUsWnd"};

namespace {
// Far above the two openings that Rating allows, so its test fails from then on.
constexpr int kAnswered = 999;  // of the openings of a day
constexpr int kLikesIt = 4;     // stars
}  // namespace

void RateUsWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal;
  ScaleShow();
  // Hidden until a star is picked, so that an answer cannot be confirmed with 0 stars.
  SetShown("confirm", false);
  UIWidget::Attach<UIStarFive>(Need("stars")).onClickCallback = [this](int stars) {
    OnRatePicked(stars);
  };
  OnClick("confirm", [this] { OnRateConfirm(); });
  for (const char* control : {"later", "decline"}) OnClick(control, [this] { OnRateDecline(); });
}

void RateUsWnd::OnRatePicked(int stars) {
  picked = stars;
  SetShown("confirm", true);
}

void RateUsWnd::OnRateConfirm() {
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_rate_ok, {{"stars", picked}});
  if (picked >= kLikesIt)
    GameFlow::RateUs();
  else
    GameFlow::ShowToast("rate_thanks");
  gameState().OpenRateUsCount = kAnswered;
  Close();
}

void RateUsWnd::OnRateDecline() {
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_rate_no, {{"stars", picked}});
  Close();
}

}  // namespace skip
