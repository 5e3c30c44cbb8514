// The ways to the evening pass.

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "guests/pass/SubscriptionWnd.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/core/GameUtil.h"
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

// A button that leads there, as long as there is something to win.
class PassEntry : public UIWidget {
 public:
  bool pauses = false;  // the screen goes meanwhile, so that its seconds stand still

  void OnCreated() override {
    object().SetAsLastSibling();
    OnClick("entry", [this] {
      const Ref<Window> screen = WindowManager::ActiveWindow();
      if (pauses && screen) screen->Hide();
      GameFlow::OpenWnd<SubscriptionWnd>();
      if (pauses) SubscriptionWnd::Instance().PrevWindow = {screen};
    });
    engine().messages->Listen(MessageNames::UpdateResource, *this, &PassEntry::Refresh);
    Refresh();
    Every(2, 2, [] {  // now and then it makes itself noticed
      if (MainUIWnd::Exist()) EventBus::Publish(EventNames::Shake, 1);
    });
  }

 private:
  void Refresh() { SetShown("entry", IsOffered()); }
};
const Registered<PassEntry> entry{"PassEntry", {Field("pauses", &PassEntry::pauses)}};

// Offers itself at home, once in a run of the game.
class PassOffer : public Component {
 public:
  void OnCreated() override {
    engine().messages->Answer(MessageNames::HomeStands, *this, [] {
      if (!IsOffered() || !gameState().IsPopWnd ||
          std::exchange(gameState().autoOpenVipPanel, true) || !NeedShowVIPWnd())
        return false;
      GameFlow::OpenWnd<SubscriptionWnd>();
      return true;
    });
  }
};
const Registered<PassOffer> offer{"PassOffer"};

// And before a song that has been begun anew again and again.
class PassAfterRetries : public Component {
 public:
  void OnCreated() override {
    engine().messages->Listen(MessageNames::LevelRePlay, *this, [this] {
      constexpr int kMany = 3;
      if (++retries % kMany == 0 && IsOffered())
        In(0.5f, [] { GameFlow::OpenWnd<SubscriptionWnd>(); });
    });
  }

 private:
  int retries = 0;
};
const Registered<PassAfterRetries> afterRetries{"PassAfterRetries"};

}  // namespace
}  // namespace skip
