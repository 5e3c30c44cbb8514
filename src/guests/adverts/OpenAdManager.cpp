#include "guests/adverts/OpenAdManager.h"

#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "guests/adverts/AdMax.h"

namespace skip {

static const Registered<OpenAdManager> registered{"OpenAdManager"};

void OpenAdManager::OnCreated() {
  AdMax::Instance().told.Add(*this, [this](const AdEvent& event) {
    if (event.kind != AdEvent::Loaded || event.unit != AdUnits::Open) return;
    if (std::exchange(isLaunchGame, false)) ShowOpenAd();
  });
}

// A new player's first look at the game is not spoilt.
bool OpenAdManager::CanShowOpenAd() {
  if (gameState().hasRemoveAds == 1 || gameState().Gamestate != GamePhase::INHOME) return false;
  if (!FirstOpenAdCheck) return true;
  FirstOpenAdCheck = false;
  return false;
}

void OpenAdManager::ShowOpenAd() {
  if (!CanShowOpenAd()) return;
  AdMax& adverts = AdMax::Instance();
  const std::string native = adverts.BestPaid(AdUnits::Natives());
  adverts.Show(native.empty() ? AdUnits::Open : native, [](bool) {});
}

void OpenAdManager::OnPause(bool paused) {
  constexpr float kAfterOther = 10;  // seconds
  const double now = engine().clock.RealNow();
  if (paused) {
    pauseOnOther = AdMax::Instance().OnScreen();
    if (pauseOnOther) mResumeMinSeconds = kAfterOther;
    left = now;
    return;
  }
  if (!left || pauseOnOther || now - *left <= mResumeMinSeconds) return;
  mResumeMinSeconds = 0;
  left.reset();
  ShowOpenAd();
}

}  // namespace skip
