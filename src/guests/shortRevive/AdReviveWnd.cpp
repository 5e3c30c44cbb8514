/*
 * Offers to go on with a song, against a countdown. ShortRevive answers the ReviveOffer message by
 * opening the window, which may first show an advert and only then starts counting. The offer ends
 * in Revive, which sends LevelRevive, in a replay, or in OnBack, which shows the game over. While
 * a button's advert is pending, asked blocks the other ways out and the countdown stands still.
 */
#include "guests/shortRevive/AdReviveWnd.h"

#include "data/state/GameState.h"
#include "effects/screens/Flourishes.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "services/remote/RemoteConfig.h"
#include "shell/MessageNames.h"
#include "shell/core/GameUtil.h"
#include "ui/ingame/InGameWnd.h"
#include "ui/ingame/ReviveFocusOnHelper.h"
#include "ui/ingame/ReviveReports.h"
#include "ui/ingame/ReviveWnd.h"

namespace skip {

static const RegisteredWindow<AdReviveWnd> registered{"AdReviveWnd"};

namespace {

constexpr int kEvery = 3;

// Takes the place of the usual offer.
class ShortRevive : public Component {
 public:
  void OnCreated() override {
    engine().messages->Answer(MessageNames::ReviveOffer, *this, [] {
      GameFlow::OpenWnd<AdReviveWnd>();
      return true;
    });
  }
};
const Registered<ShortRevive> registeredOffer{"ShortRevive"};

}  // namespace

void AdReviveWnd::OnCreate() {
  WinStyle = WindowStyle::BackgroundBlur;
  if (auto* display = InGameWnd::GetWindow()) display->HideProgressBar(false);
  ReviveReports::Opened();
  // Raised before ShowOpeningAdvert reads it, so the first offer counts as 1.
  gameState().ShowReviveTimes += 1;
  gameState().EnterReviveCount += 1;
  OnClick("continue", [this] { OnClickContinue(); });
  OnClick("retry", [this] { ReplayAfterAdvert(); });
  OnClick("back", [this] { OnBack(); });
  ShowContinueOnly();
  // The makers may give more time, or less.
  if (const auto [seconds, wayOut] = RemoteConfig::GetFloatArray("Revive_Text"); seconds > 0) {
    // Must be set before ShowOpeningAdvert, because RestartCountDown copies offer into left.
    offer = seconds;
    Need<DelayEnableAnim>("content").delay = wayOut;
  }
  HoldTouches();
  ShowOpeningAdvert();
}

// Before the first offer of the day for those who have come back; for all others before
// every third, and once one was due before each.
void AdReviveWnd::ShowOpeningAdvert() {
  GameState& state = gameState();
  bool due = false;
  if (state.IsNewUser == 1) {
    due = GameUtil::IsNewerDay(Now(), state.ReviveShowADITime);
    if (due) state.ReviveShowADITime = Now();
  } else if (state.ShowReviveTimes % kEvery == 1 || state.ShowReviveADi == 1) {
    // Traced from zero: the first offer counts 1, 1 % 3 is 1, so an advert is due and
    // ShowReviveADi becomes 1. The next raises the count to 2, and here it goes back to 1 with an
    // advert due again. While the mark stays 1, the count stands still.
    if (state.ShowReviveADi == 1) state.ShowReviveTimes -= 1;
    state.ShowReviveADi = 1;
    due = true;
  }
  if (!due) return RestartCountDown();
  // The countdown starts from the callback, so no offer time runs out under the advert.
  GameFlow::ShowIntersAd([self = Ref(this)] {
    if (self && self->WndObject()) self->RestartCountDown();
  });
}

void AdReviveWnd::OnClose() {
  if (auto* display = InGameWnd::GetWindow()) display->HideProgressBar(true);
}

void AdReviveWnd::OnShow() {
  if (WndObject()) ShowContinueOnly();
}

// Where nothing pays for going on, it is back to the start.
void AdReviveWnd::ShowContinueOnly() {
  // When going on is free, continue appears without the advert icon or the card hint. When only
  // adverts can pay, it has both. With neither, retry takes its place.
  const bool goesOn = ReviveWnd::IsFree() || adverts().AreOffered();
  SetShown("continue", goesOn);
  SetShown("AdIcon", !ReviveWnd::IsFree());
  SetShown("cardHint", goesOn && !ReviveWnd::IsFree());
  SetShown("retry", !goesOn);
}

void AdReviveWnd::RestartCountDown() {
  // The old run is stopped first, or two would take time from the same left.
  mIeCountDown.Stop();
  left = offer;
  mIeCountDown = Run(CountDown());
}

// Each round takes off one frame's time, however long TryFocusOn holds the loop.
Sequence AdReviveWnd::CountDown() {
  for (; left > 0; left -= engine().clock.FrameTime()) {
    ReviveWnd::ShowTime(*this, left, offer);
    co_await NextFrame{};
    co_await WndObject()->Ensure<ReviveFocusOnHelper>().TryFocusOn();
  }
  ReviveWnd::EndsInSong() ? Revive() : OnBack();
}

void AdReviveWnd::OnClickContinue() {
  if (asked) return;
  if (ReviveWnd::IsFree()) return Revive();
  asked = true;
  mIeCountDown.Stop();
  ReviveReports::PauseAskedToGoOn();
  // A refused advert clears asked and gives the full offer time again, not what was left of it.
  const auto refused = [self = Ref(this)] {
    if (!self || !self->WndObject()) return;
    self->asked = false;
    self->RestartCountDown();
  };
  GameFlow::ShowRewardAd(RewardAdType::Continue, refused, this, "revive");
}

void AdReviveWnd::OnAdRewarded() {
  ReviveReports::WentOnByPause();
  // The reward is reported even if the window has gone by now, but only an open one revives.
  if (WndObject()) Revive();
}

void AdReviveWnd::Revive() {
  Close();
  engine().messages->Send(MessageNames::LevelRevive);
}

void AdReviveWnd::ReplayAfterAdvert() {
  if (asked) return;
  // Nothing clears the mark on this path, since the callback closes the window and replays.
  asked = true;
  mIeCountDown.Stop();
  GameFlow::ShowIntersAd([self = Ref(this)] {
    if (!self || !self->WndObject()) return;
    self->Close();
    ReviveWnd::Replay();
  });
}

void AdReviveWnd::OnBack() {
  if (asked) return;
  Close();
  GameScene::Instance()->ShowGameOver();
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_revive_back);
}

}  // namespace skip
