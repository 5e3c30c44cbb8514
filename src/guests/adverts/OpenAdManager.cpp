#include "guests/adverts/OpenAdManager.h"

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdReports.h"
#include "hub/GameFlow.h"
#include "hub/start/SplashScene.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"

namespace skip {

class SearchWnd;

static const Registered<OpenAdManager> registered{"OpenAdManager"};

void OpenAdManager::OnCreated() {
  Messages& messages = *engine().messages;
  messages.Answer(MessageNames::StartWaits, *this, [this] { return IsDue(); });
  // Who starts a song is left alone until the next look away from the game.
  messages.Listen(MessageNames::LevelStart, *this, [this] { canShow = false; });
  messages.Listen(MessageNames::SetAppOpenCooling, *this,
                  [this](int seconds) { pauseOnOther = seconds != 0; });
  AdMax::Instance().told.Add(*this, [this](const AdEvent& event) {
    if (event.unit != AdUnits::Open) return;
    if (event.kind == AdEvent::LoadFailed) isLaunchGame = false;
    if (event.kind != AdEvent::Loaded || !std::exchange(isLaunchGame, false)) return;
    if (CanShowOpenAd()) {
      AnalyticHelper::QVFireEvent(AnalyticsEventId::open_ads_Loaded2);
      Show();
      if (auto* start = engine().world->FindComponent<SplashScene>()) start->MakeRoom();
    }
  });
}

// The one that greets the player comes before the first screen, or not at all.
bool OpenAdManager::IsDue() {
  constexpr float kLongest = 5;  // seconds
  if (AdMax::Instance().OnScreen()) return true;
  waited += engine().clock.FrameTime();
  if (!CanShowOpenAd() || waited > kLongest) isLaunchGame = false;
  return isLaunchGame;
}

// A new player's first look at the game is not spoilt.
bool OpenAdManager::CanShowOpenAd() {
  if (!canShow || gameState().hasRemoveAds == 1 || Now() < LastDate) return false;
  if (!FirstOpenAdCheck) return true;
  FirstOpenAdCheck = false;
  return false;
}

void OpenAdManager::Show() {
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
    // Who looks up a song's name outside comes back to type it.
    pauseOnOther = pauseOnOther || AdMax::Instance().OnScreen() || GameFlow::Exist<SearchWnd>();
    if (pauseOnOther) mResumeMinSeconds = kAfterOther;
    left = Now();
  } else if (!std::exchange(pauseOnOther, false) && left) {
    Run(ComeBack());
  }
}

// In the first frame the clock moves on, and the pause of a song that was left gets its place.
Sequence OpenAdManager::ComeBack() {
  for (int frame = 0; frame < 2; ++frame) co_await NextFrame{};
  if (Now() - left.value_or(Now()) <= mResumeMinSeconds) co_return;
  mResumeMinSeconds = {};
  if (AdMax::Instance().MayInterrupt() && CanShowOpenAd()) Show();
}

}  // namespace skip
