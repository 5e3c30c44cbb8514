/*
 * Answers a reward's request for a pause with an advert. Take shows the best unit at once if there
 * is one, and otherwise starts Wait, which loads and looks again behind a waiting window. On each
 * of these ways the request's callback is either passed on to what is shown or called with false.
 */
#include "guests/adverts/RewardedAds.h"

#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdReports.h"
#include "guests/adverts/AdvertWindows.h"
#include "guests/adverts/Interstitials.h"
#include "hub/GameFlow.h"
#include "services/adverts/HouseCards.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "shell/doors/Screens.h"
#include "ui/popups/WaitWindows.h"

namespace skip {

class ReviveWnd;

static const Registered<RewardedAds> registered{"RewardedAds"};

using enum AnalyticsEventId;

static void Report(AnalyticsEventId event, RewardAdType purpose) {
  AnalyticHelper::QVFireEvent(
      event, {{"purpose", std::string(NameOf(purpose))}, {"window", screens().ActiveWindowName()}});
}

void RewardedAds::OnCreated() {
  HouseCards::Instance().replaced = true;
  engine().messages->Answer(MessageNames::RewardPause, *this,
                            [this](RewardAdType purpose, const Ended& ended) {
                              Take({purpose, ended});
                              return true;
                            });
}

void RewardedAds::Take(const Request& request) {
  AdReports::Placed("rewarded", AdMax::Instance().CanShowNative());
  if (const std::string unit = Best(); !unit.empty()) return Show(unit, request);
  // One search at a time: a second request meanwhile is refused at once, not queued.
  if (waiting.Running()) return request.ended(false);
  waiting = Run(Wait(request));
}

// One that stands between two screens may serve where it might be shown anyway.
std::string RewardedAds::Best() {
  return AdMax::Instance().NativeSDKPriceHigh(Interstitials::Instance().MayShow(), true, true);
}

// What another kind of advert has paid is not counted as a rewarded one.
void RewardedAds::Show(const std::string& unit, const Request& request) {
  // Written at each show, so that the value of an earlier advert does not linger.
  gameState().NativeReplaceADV = AdUnits::FormatOf(unit) != AdFormat::Rewarded;
  if (!gameState().NativeReplaceADV) Report(adv_request_success, request.purpose);
  AdMax::Instance().Show(unit, request.purpose, request.ended);
}

// The request comes by value, as a coroutine outlives the caller's reference once it has first
// waited.
Sequence RewardedAds::Wait(Request request) {
  constexpr float kWait = 3, kLookAgain = 2;
  AnalyticDataHelper::Track("advert_wait", {{"window", screens().ActiveWindowName()}});
  AdWaitWnd::Show(kWait);
  AdMax::Instance().Load(AdUnits::Rewarded);
  do {
    co_await Seconds{kLookAgain};
    // Asked for again at each look, so that a load that has failed gets another try.
    AdMax::Instance().Load(AdUnits::Rewarded);
  } while (Best().empty() && !AdWaitWnd::NeedClose());
  AdWaitWnd::SetClose();
  // The loop keeps no unit, so Best is asked once more.
  const std::string unit = Best();
  AnalyticDataHelper::Track("advert_waited",
                            {{"window", screens().ActiveWindowName()}, {"found", !unit.empty()}});
  if (!unit.empty()) co_return Show(unit, request);
  Report(adv_request_fail, request.purpose);
  // The offer serves a revive alone: without that window, or with no such unit ready, the request
  // ends unearned. It does not pass through Show, so the flag is set here.
  if (!GameFlow::Exist<ReviveWnd>() || !AdMax::Instance().IsReady(AdUnits::Offer))
    request.ended(false);
  else {
    gameState().NativeReplaceADV = true;
    InterRewardOfferWnd::Offer(request.ended);
  }
}

}  // namespace skip
