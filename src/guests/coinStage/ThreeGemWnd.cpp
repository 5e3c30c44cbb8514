#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "gameplay/song/PlayStats.h"
#include "guests/coinStage/CoinStage.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "shell/doors/Adverts.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/result/SongOutcome.h"
#include "ui/text/Amount.h"
#include "ui/windows/Window.h"

namespace skip {

// What lay on the road of gems, as it is or, for a quiet card, three times as
// much. The first way out that is taken pays; then it goes home.
class ThreeGemWnd : public WindowBase<ThreeGemWnd>, public AdRewardReceiver {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Popup; }
  void OnAdRewarded() override {
    Leave(SongOutcome::TripleReward());
    AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_coinslevel_X3_success);
  }

 protected:
  void OnCreate() override {
    WinStyle = WinStyle + WindowStyle::ShowResources;
    const int found = PlayStats::Instance().DiamondGainCount;
    if (found == 0) {
      CoinStage::GoHome();
      return Close();
    }
    ScaleShow();
    SetText("count", AmountText(found));
    OnClick("take", [this] { Leave(SongOutcome::TripleReward() / 3); });
    OnClick("triple", [this] {
      const auto refused = [] { GameFlow::ShowToast(TextKeys::AdvertNotAvailable); };
      if (!paid) GameFlow::ShowRewardAd(RewardAdType::FreeDiamonds, refused, this, "coin_stage");
    });
    AnalyticHelper::QVFireEvent(AnalyticsEventId::show_coinslevl_X3);
  }

 private:
  void Leave(int gems) {
    if (std::exchange(paid, true) || !WndObject()) return;
    PlayerAccount& account = *gameState().mAccount;
    account.Gem += gems;
    account.TotalGem += gems;
    TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(
        TrackMoverManager::kGems, 8, Need("count").Position(), GameFlow::NotifyResourcesChanged);
    CoinStage::GoHome();
    FadeClose();
  }
  bool paid = false;
};

static const RegisteredWindow<ThreeGemWnd> registered{"ThreeGemWnd"};

}  // namespace skip
