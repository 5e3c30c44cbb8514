#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/doors/Screens.h"

namespace skip::GameFlow {

bool PayCost(CostType type, int count) {
  if (count < 0) return false;
  PlayerAccount& account = *gameState().mAccount;
  // Stars and crowns are shown as a price but never spent.
  if (type == CostType::Gem || type == CostType::ResCoin) {
    Saved<int>& purse = type == CostType::Gem ? account.Gem : account.ResCoin;
    if (purse < count) return false;
    purse -= count;
  }
  NotifyResourcesChanged();
  return true;
}

void NotifyResourcesChanged() { engine().messages->Send(MessageNames::UpdateResource); }

void ShowRewardAd(RewardAdType type, Action failCallback, RefTo<AdRewardReceiver> source,
                  std::string_view place) {
  const auto refused = [failCallback = std::move(failCallback)] {
    screens().SetInputMask(false);  // who asked has raised it and waits for the reward
    if (failCallback) failCallback();
  };
  adverts().ShowRewardAd(type, refused, source, place);
}

void ShowIntersAd(const Action& onward) {
  if (onward && !engine().messages->Ask(MessageNames::ScreenPause, onward)) onward();
}

}  // namespace skip::GameFlow
