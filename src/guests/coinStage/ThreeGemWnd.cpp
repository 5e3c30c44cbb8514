/*
 * Shows the gems found on the road and lets the player take them as they are or triple them with
 * an advert. Take, close and a rewarded advert all pass through Leave, which lets one of them
 * through, so the extra gems and the way home come once. Taking or closing goes home after an
 * advert, while the reward is paid and leads home at once.
 */
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "gameplay/song/PlayStats.h"
#include "guests/coinStage/CoinStage.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/doors/Adverts.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/result/SongOutcome.h"
#include "ui/text/Amount.h"
#include "ui/windows/Window.h"

namespace skip {

using enum AnalyticsEventId;

// What lay on the road of gems, as it is or, for a quiet card, three times as
// much. The road has paid it once already; the first way out that is taken shows it, and
// goes home.
class ThreeGemWnd : public WindowBase<ThreeGemWnd>, public AdRewardReceiver {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Popup; }
  void OnAdRewarded() override {
    if (!Leave()) return;
    // The single reward is already in the account, so the difference alone is added: with 20 paid
    // and a triple of 60, it earns 40.
    gameState().mAccount->EarnGems(SongOutcome::TripleReward() - CoinStage::Reward());
    SetText("count", AmountText(SongOutcome::TripleReward()));
    AnalyticHelper::QVFireEvent(btn_coinslevel_X3_success);
    GoHome();
  }

 protected:
  void OnCreate() override {
    WinStyle = WindowStyle::ShowResources | WindowStyle::HideProfile | WindowStyle::BackgroundBlur;
    const int found = PlayStats::Instance().DiamondGainCount;
    // With nothing to show or to triple, the window closes before a button is wired.
    if (found == 0) {
      GameFlow::ShowIntersAd(CoinStage::GoHome);
      return Close();
    }
    ScaleShow();
    SetText("count", AmountText(found));
    OnClick("take", [this] { TakeThem(show_coinslevl_Lost); });
    OnClick("close", [this] { TakeThem(show_coinslevl_Close); });
    OnClick("triple", [this] {
      if (leaves) return;
      GameFlow::ShowRewardAd(RewardAdType::FreeDiamonds, {}, this, "coin_stage");
      AnalyticHelper::QVFireEvent(btn_coinslevel_X3);
    });
    AnalyticHelper::QVFireEvent(show_coinslevl_X3);
  }

 private:
  void TakeThem(AnalyticsEventId how) {
    if (!Leave()) return;
    AnalyticHelper::QVFireEvent(how);
    GameFlow::ShowIntersAd([self = Ref(this)] {
      if (self) self->GoHome();
    });
  }
  bool Leave() {
    // The flag is set even if the window object is gone, so a later call fails too.
    if (std::exchange(leaves, true) || !WndObject()) return false;
    TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(TrackMoverManager::kGems, 8,
                                                                      Need("count").Position());
    return true;
  }
  void GoHome() {
    CoinStage::GoHome();
    FadeClose();
  }
  bool leaves = false;
};

static const RegisteredWindow<ThreeGemWnd> registered{"ThreeGemWnd"};

}  // namespace skip
