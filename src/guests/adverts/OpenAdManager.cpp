#include "guests/adverts/OpenAdManager.h"

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdReports.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<OpenAdManager> registered{"OpenAdManager"};

void OpenAdManager::OnCreated() {
  // Who starts a song is left alone until the next look away from the game.
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, [this] { canShow = false; });
  messages.Listen(MessageNames::SetAppOpenCooling, *this, [this] { pauseOnOther = true; });
  AdMax::Instance().told.Add(*this, [this](const AdEvent& event) {
    if (event.kind != AdEvent::Loaded || event.unit != AdUnits::Open) return;
    if (std::exchange(isLaunchGame, false)) ShowOpenAd();
  });
}

// A new player's first look at the game is not spoilt.
bool OpenAdManager::CanShowOpenAd() {
  if (!canShow || gameState().hasRemoveAds == 1 || Now() < LastDate) return false;
  if (!FirstOpenAdCheck) return true;
  FirstOpenAdCheck = false;
  return false;
}

void OpenAdManager::ShowOpenAd() {
  if (!CanShowOpenAd()) return;
  AnalyticHelper::QVFireEvent(AnalyticsEventId::open_ads_shouldshow);
  AdMax& adverts = AdMax::Instance();
  const std::string native = adverts.NativeSDKPriceHigh(false, false, false);
  AdReports::Placed("native", !native.empty());
  adverts.Show(native.empty() ? AdUnits::Open : native, RewardAdType::ShowInts, [](bool) {});
}

void OpenAdManager::OnPause(bool paused) {
  constexpr std::chrono::seconds kAfterOther(10);
  canShow = true;
  if (paused) {
    pauseOnOther = pauseOnOther || AdMax::Instance().OnScreen();
    if (pauseOnOther) mResumeMinSeconds = kAfterOther;
    left = Now();
  } else if (!std::exchange(pauseOnOther, false) && left) {
    In(0, [this] { ComeBack(); });  // the clock has stood still meanwhile
  }
}

void OpenAdManager::ComeBack() {
  if (Now() - left.value_or(Now()) <= mResumeMinSeconds) return;
  mResumeMinSeconds = {};
  ShowOpenAd();
}

}  // namespace skip
