#include "guests/shortRevive/AdReviveWnd.h"

#include <cmath>

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Image.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"

namespace skip {

static const RegisteredWindow<AdReviveWnd> registered{"AdReviveWnd"};

namespace {

constexpr float kUntilBack = 2;  // seconds

// Takes the place of the usual offer.
class ShortRevive : public Component {
 public:
  void OnCreated() override {
    engine().messages->Answer(MessageNames::LevelEnding, *this, [](bool fallen) {
      if (fallen) GameFlow::OpenWnd<AdReviveWnd>();
      return fallen;
    });
  }
};
const Registered<ShortRevive> registeredOffer{"ShortRevive"};

bool IsFree() { return gameState().InTutorial() || gameState().hasInifRes == 1; }

}  // namespace

void AdReviveWnd::OnCreate() {
  WinStyle = WindowStyle::BackgroundBlur;
  gameState().EnterReviveCount += 1;
  OnClick("continue", [this] { OnClickContinue(); });
  OnClick("back", [this] { OnBack(); });
  SetShown("AdIcon", !IsFree());
  SetShown("back", false);
  In(kUntilBack, [this] { SetShown("back", true); });
  mIeCountDown = Run(CountDown());
  AnalyticHelper::QVSongEvent(AnalyticsEventId::show_ReviveWnd, gameState().playSong->SongId);
}

Sequence AdReviveWnd::CountDown() {
  for (int shown = 0; left > 0; left -= engine().clock.FrameTime()) {
    Need<Image>("timeLeft").SetFillAmount(left / kOffer);
    const int second = static_cast<int>(std::ceil(left));
    if (second != std::exchange(shown, second)) {
      SetText("seconds", std::to_string(second));
      Need<Animator>("tick").Play("spread");
      GameFlow::PlaySound(GameConst::Sound_Count);
    }
    co_await NextFrame{};
  }
  OnBack();
}

void AdReviveWnd::OnClickContinue() {
  if (asked) return;
  if (IsFree()) return Revive();
  asked = true;
  mIeCountDown.Stop();
  const auto refused = [self = Ref(this)] {
    if (!self || !self->WndObject()) return;
    GameFlow::ShowToast(TextKeys::AdvertNotAvailable);
    self->asked = false;
    self->mIeCountDown = self->Run(self->CountDown());
  };
  GameFlow::ShowRewardAd(RewardAdType::Continue, refused, this, "revive");
}

void AdReviveWnd::OnAdRewarded() {
  gameState().TodayReviveTimes += 1;
  AnalyticHelper::QVFireEvent(AnalyticsEventId::REVIVE, {{"kind", "card"}});
  if (WndObject()) Revive();
}

void AdReviveWnd::Revive() {
  Close();
  engine().messages->Send(MessageNames::LevelRevive);
}

void AdReviveWnd::OnBack() {
  if (asked) return;
  Close();
  GameScene::Instance()->ShowGameOver();
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_revive_back);
}

}  // namespace skip
