// When the gifts for beginners come.

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "guests/welcome/RewardListWnd.h"
#include "guests/welcome/WeaponPop.h"
#include "hub/GameFlow.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "ui/result/SettlementWndNew.h"
#include "ui/result/SongOutcome.h"

namespace skip {
namespace {

constexpr std::chrono::days kFirstEvenings{3};  // after which nobody is new here

// The first result brings a pebble, a later one three gifts to choose from, on the
// way home. Each of them comes once, or never: others may have had all those evenings.
class Welcome : public Component {
 public:
  void OnCreated() override {
    Messages& messages = *engine().messages;
    messages.Answer(MessageNames::ResultStands, *this, OfferPebble);
    messages.Answer(MessageNames::ResultLeaving, *this, OfferChoice);
  }

 private:
  static bool IsNewHere() { return Now() - gameState().FirstOpenDate.Get() < kFirstEvenings; }
  static bool OfferPebble() {
    const auto pebble = WeaponTable::Instance().GetItem(GameTuning::Newbies_Reward_Weapon_Id);
    if (!IsNewHere() || gameState().mAccount->WeaponPop != 0) return false;
    if (!pebble || pebble->IsUnlock() == 1) return false;
    GameFlow::OpenWnd<WeaponPop>();
    return true;
  }
  static bool OfferChoice() {
    if (!IsNewHere() || gameState().WelldoneOrNewbiesReward != 0) return false;
    if (gameState().SettlementTimes < 2) return false;
    RewardListWnd::ShowWnd(SongOutcome::Last().stars == 3);
    RewardListWnd::Instance().SetCloseEvent([result = Ref(&SettlementWndNew::Instance())] {
      if (result && result->Visible()) result->GoHome();
    });
    return true;
  }
};
const Registered<Welcome> registered{"Welcome"};

}  // namespace
}  // namespace skip
