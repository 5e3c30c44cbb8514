// The ways to the evening pass.

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "guests/pass/SubscriptionWnd.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "hub/Popups.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/core/GameUtil.h"
#include "shell/doors/Screens.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/widgets/UIWidget.h"
#include "ui/windows/WindowManager.h"

namespace skip {

namespace {

bool IsOffered() { return gameState().IsVIP != 1 && adverts().AreOffered(); }

// Once a day, unless the player wants to hear no more of it today; once more for those
// who have begun to earn it.
bool NeedShowVIPWnd() {
  GameState& state = gameState();
  const DateTime now = Now();
  if (state.IsVIP == 1 || !GameUtil::IsNewerDay(now, state.lastVIPNotShowTime)) return false;
  if (GameUtil::IsNewerDay(now, state.TodayShowVIPWndBy1DateTime)) {
    state.TodayShowVIPWndBy1DateTime = now;
    return true;
  }
  if (state.IsTodayShowVIPWndBy2 != 2) return false;
  state.IsTodayShowVIPWndBy2 = 0;
  return true;
}

// For this test group the button shows an open lock.
constexpr std::string_view kOtherBadge = "open lock";

// A button that leads there, as long as there is something to win.
class PassEntry : public UIWidget {
 public:
  bool pauses = false;  // the screen goes meanwhile, so that its seconds stand still
  Ref<Object> above;    // a list that ends above the button, as long as there is one

  void OnCreated() override {
    object().SetAsLastSibling();
    if (gameState().OtherChannel == kOtherBadge) Need<Image>("icon").SetSprite("unlock");
    OnClick("entry", [this] {
      if (MainUIWnd::Exist()) AnalyticHelper::QVFireEvent("btn_Subscription_main");
      AnalyticDataHelper::Track("subscription_click", {{"window", screens().ActiveWindowName()}});
      const Ref<Window> screen = WindowManager::ActiveWindow();
      if (pauses && screen) screen->Hide();
      GameFlow::OpenWnd<SubscriptionWnd>();
      if (pauses) SubscriptionWnd::Instance().PrevWindow = {screen};
    });
    engine().messages->Listen(MessageNames::UpdateResource, *this, &PassEntry::Refresh);
    engine().messages->Listen(MessageNames::NewDay, *this, &PassEntry::Refresh);
    Refresh();
    Every(2, 2, [] {  // now and then it makes itself noticed
      if (MainUIWnd::Exist()) EventBus::Publish(EventNames::Shake, 1);
    });
  }

 private:
  void Refresh() {
    constexpr float kRoom = 140;
    const bool offered = IsOffered();
    SetShown("entry", offered);
    if (!above || std::exchange(takesRoom, offered) == offered) return;
    Rect& list = above->EnsureRect();
    const Vec2 foot = list.LowerLeftOffset() + Vec2(0, offered ? kRoom : -kRoom);
    list.SetOffsets(foot, list.UpperRightOffset());
  }
  bool takesRoom = false;
};
const Registered<PassEntry> entry{
    "PassEntry", {Field("pauses", &PassEntry::pauses), Field("above", &PassEntry::above)}};

// By itself it comes once in a run of the game, and not to somebody who is here for the first day.
bool MayOfferItself() {
  const GameState& state = gameState();
  return IsOffered() && state.IsNewUser == 1 && state.IsPopWnd && !state.autoOpenVipPanel;
}

bool OfferItself() {
  gameState().autoOpenVipPanel = true;
  GameFlow::OpenWnd<SubscriptionWnd>();
  return true;
}

// At home, where all songs open with it and close at midnight, as does a pebble that only it
// has opened …
class PassOffer : public Component {
 public:
  void OnCreated() override {
    engine().messages->Listen(MessageNames::UpdataAllSkinAndWeapon, *this, [] {
      GameFlow::TryWeaponOver();
      MainUIWnd::UpdateAllSong();
    });
    engine().messages->Answer(MessageNames::HomeStands, *this,
                              [] { return MayOfferItself() && NeedShowVIPWnd() && OfferItself(); });
  }
};
const Registered<PassOffer> offer{"PassOffer"};

struct Retries {
  int count = 0;  // of falls after which a song was begun anew
};

class PassRetries : public Component {
 public:
  void OnCreated() override {
    engine().messages->Listen(MessageNames::LevelRePlay, *this, [] {
      if (gameState().isRetry) engine().Own<Retries>().count += 1;
    });
  }
};
const Registered<PassRetries> retries{"PassRetries"};

// … or before a song, once there were many of them.
class PassAfterRetries : public Component {
 public:
  void OnStarted() override {
    In(0.5f, [] {
      constexpr int kMany = 3;
      if (engine().Own<Retries>().count >= kMany && MayOfferItself())
        GameFlow::LetOnePopUp(OfferItself);
    });
  }
};
const Registered<PassAfterRetries> afterRetries{"PassAfterRetries"};

}  // namespace
}  // namespace skip
