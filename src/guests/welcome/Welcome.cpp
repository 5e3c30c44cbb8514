// When the gifts for beginners come.

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "guests/welcome/RewardListWnd.h"
#include "guests/welcome/WeaponPop.h"
#include "hub/GameFlow.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "ui/result/SettlementWndNew.h"
#include "ui/result/SongOutcome.h"

namespace skip {
namespace {

// Seconds until a result has said all it has to say, and what a new level adds to them.
constexpr float kRevealed = 3, kLevelNews = 4.5f;

// The first result brings a pebble, a later one three gifts to choose from, on the
// way home. Each of them comes once.
class Welcome : public Component {
 public:
  void OnCreated() override {
    Messages& messages = *engine().messages;
    messages.Listen(MessageNames::ShowExpText, *this, [this] {
      In(SongOutcome::Last().newLevel > 0 ? kRevealed + kLevelNews : kRevealed, OfferPebble);
    });
    messages.Answer(MessageNames::ResultLeaving, *this, OfferChoice);
  }

 private:
  static void OfferPebble() {
    const auto pebble = WeaponTable::Instance().GetItem(GameTuning::Newbies_Reward_Weapon_Id);
    const bool looksOn = SettlementWndNew::Instance().InFront();
    if (gameState().mAccount->WeaponPop == 0 && pebble && pebble->IsUnlock() != 1 && looksOn)
      GameFlow::OpenWnd<WeaponPop>();
  }
  static bool OfferChoice() {
    if (gameState().WelldoneOrNewbiesReward != 0 || gameState().SettlementTimes < 2) return false;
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
