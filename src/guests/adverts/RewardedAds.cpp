#include "guests/adverts/RewardedAds.h"

#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdvertWindows.h"
#include "guests/adverts/Interstitials.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "ui/popups/WaitWindows.h"

namespace skip {

class ReviveWnd;

static const Registered<RewardedAds> registered{"RewardedAds"};

void RewardedAds::OnCreated() {
  engine().messages->Answer(MessageNames::RewardPause, *this, [this](const Ended& ended) {
    Take(ended);
    return true;
  });
}

void RewardedAds::Take(const Ended& ended) {
  if (const std::string unit = Best(); !unit.empty()) return AdMax::Instance().Show(unit, ended);
  if (waiting.Running()) return ended(false);
  waiting = Run(Wait(ended));
}

// Native ones come before all others. One that stands between two screens may
// serve where it might be shown anyway.
std::string RewardedAds::Best() {
  const AdMax& adverts = AdMax::Instance();
  if (std::string native = adverts.BestPaid(AdUnits::Natives()); !native.empty()) return native;
  std::vector<std::string> units{AdUnits::Rewarded};
  if (Interstitials::Instance().MayShow()) {
    units.push_back(AdUnits::Inter);
    if (Interstitials::UseDoubleAdi()) units.push_back(AdUnits::Inter2);
  }
  return adverts.BestPaid(units);
}

Sequence RewardedAds::Wait(Ended ended) {
  constexpr float kWait = 3, kLookAgain = 2;
  AdWaitWnd::Show(kWait);
  do {
    AdMax::Instance().Load(AdUnits::Rewarded);
    co_await Seconds{kLookAgain};
  } while (Best().empty() && !AdWaitWnd::NeedClose());
  AdWaitWnd::SetClose();
  if (const std::string unit = Best(); !unit.empty())
    AdMax::Instance().Show(unit, ended);
  else if (GameFlow::Exist<ReviveWnd>() && AdMax::Instance().IsReady(AdUnits::Offer))
    InterRewardOfferWnd::Offer(ended);
  else
    ended(false);
}

}  // namespace skip
