/*
 * Holds the windows around adverts: a countdown before an interstitial, an offer of gems for an
 * advert, and the strip behind the banner. The countdown hands over to Interstitials when its ring
 * is empty. The offer keeps the callback of whoever asked, and either Accept or OnClose takes it
 * out of the window, so that it is answered once.
 */
#include "guests/adverts/AdvertWindows.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTweens.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/Interstitials.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"

namespace skip {

static const RegisteredWindow<InterCountdownWnd> countdown{"InterCountdownWnd"};
static const RegisteredWindow<InterRewardOfferWnd> offer{"InterRewardOfferWnd"};
static const RegisteredWindow<BannerBgWnd> banner{"BannerBgWnd"};

namespace {

// For developers: in a song, O shows how much of it a banner would cover.
class BannerKey : public Component {
 public:
  void OnCreated() override { SetEnabled(gameSettings().Flag(SettingNames::Developer)); }
  void OnFrame() override {
    if (!engine().input->KeyDown("O")) return;
    GameFlow::Exist<BannerBgWnd>() ? GameFlow::Close<BannerBgWnd>()
                                   : GameFlow::OpenWnd<BannerBgWnd>();
  }
};
const Registered<BannerKey> key{"BannerKey"};

}  // namespace

void BannerBgWnd::OnCreate() { WinStyle = WindowStyle::Notice; }

void InterCountdownWnd::OnCreate() {
  AnalyticHelper::QVFireEvent("inter_countdown");
  engine().messages->Listen(MessageNames::SetInsertEquipActive, Host(), [this] { Close(); });
  // The ring takes as long as the timer below; change both together.
  FillTo(Need<Image>("timeLeft"), 0, 1).In(Ease::Linear);
  In(1, [this] {
    if (Interstitials* adverts = Interstitials::Find()) adverts->ShowAnnounced();
    // Show closes this window when its advert ends. This second timer closes it when ShowAnnounced
    // found no advert or the player has left the tabs.
    In(1, [this] { Close(); });
  });
}

void InterRewardOfferWnd::Offer(std::function<void(bool)> whenEnded) {
  GameFlow::OpenWnd<InterRewardOfferWnd>();
  // If the window did not open, the caller hears false at once, since the game may be waiting to
  // go on. The callback must not be empty.
  if (auto* offer = GetWindow())
    offer->ended = std::move(whenEnded);
  else
    whenEnded(false);
}

void InterRewardOfferWnd::OnCreate() {
  constexpr int kSeconds = 3;
  ScaleShow();
  AnalyticDataHelper::Track("offer_shown");
  OnClick("accept", [this] { Accept(); });
  for (const char* control : {"later", "decline"}) OnClick(control, [this] { Close(); });
  // Sets four timers, at 0, 1, 2 and 3 seconds, which show 3, 2, 1 and 0; the last one accepts.
  for (int second = 0; second <= kSeconds; ++second)
    In(static_cast<float>(second), [this, left = kSeconds - second] {
      SetText("seconds", std::to_string(left));
      if (left == 0) Accept();
    });
}

void InterRewardOfferWnd::Accept() {
  constexpr int kGems = 30;
  // Must come before Close: OnClose takes a callback that is still there for a refusal, and would
  // answer false before the advert has begun.
  const auto tell = std::exchange(ended, {});
  gameState().mAccount->Gem += kGems;
  GameFlow::NotifyResourcesChanged();
  Close();
  AdMax::Instance().Show(AdUnits::Offer, RewardAdType::Continue, [tell](bool earned) {
    if (tell) tell(earned);
  });
}

void InterRewardOfferWnd::OnClose() {
  // Emptied before it is called, so closing again cannot answer twice. It is empty already when
  // Accept has taken it, and then nothing is reported as declined.
  const auto declined = std::exchange(ended, {});
  if (!declined) return;
  AnalyticDataHelper::Track("offer_declined");
  declined(false);
}

}  // namespace skip
