#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/ui/Button.h"
#include "guests/rating/RateUsWnd.h"
#include "hub/GameFlow.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"
#include "shell/core/Reports.h"
#include "shell/debug/Commands.h"

namespace skip {
namespace {

bool HasPage() { return !gameSettings().Text(SettingNames::StorePage).empty(); }

// Asks at home, after good songs, at most twice a day, and never at the first
// visit after the start. Without a page to lead to nobody is asked.
class Rating : public Component {
 public:
  void OnCreated() override {
    isFirstVisit = std::exchange(gameState().IsFirstOpenShowRateUs, false);
    engine().messages->Answer(MessageNames::HomeStands, *this, [this] { return PopUp(); });
  }

 private:
  static constexpr int kGoodSongs = 2;  // with all three stars
  static constexpr int kMostADay = 2;

  bool PopUp() const {
    GameState& state = gameState();
    if (isFirstVisit || !HasPage()) return false;
    if (state.DayAchieveThreeStarCount < kGoodSongs || state.OpenRateUsCount >= kMostADay)
      return false;
    state.OpenRateUsCount += 1;
    state.DayAchieveThreeStarCount = 0;
    GameFlow::OpenWnd<RateUsWnd>();
    return true;
  }
  bool isFirstVisit = false;
};
const Registered<Rating> registered{"Rating"};

// The player's own way to it, among the settings.
class RatingEntry : public Component {
 public:
  void OnCreated() override {
    object().SetActive(HasPage());
    object().Get<Button>()->clicked.Add(*this, [] {
      GameFlow::OpenWnd<RateUsWnd>();
      Reports::Event(AnalyticsEventId::btn_setting_rating);
    });
  }
};
const Registered<RatingEntry> entry{"RatingEntry"};

const RegisteredCommand rate{65, "rateus", [] { GameFlow::OpenWnd<RateUsWnd>(); },
                             RegisteredCommand::Panel::Closes};

}  // namespace
}  // namespace skip
