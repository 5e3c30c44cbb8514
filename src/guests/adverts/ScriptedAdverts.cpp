// An advert service that does what it is told, so that all around it can be
// played by hand and by tests. Its adverts are house cards.

#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/core/Messages.h"
#include "engine/core/Schedule.h"
#include "engine/host/DriveProbe.h"
#include "guests/adverts/AdMax.h"
#include "guests/adverts/AdvertWindows.h"
#include "hub/GameFlow.h"
#include "services/adverts/HouseCards.h"
#include "shell/MessageNames.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "ui/popups/MessageBoxWnd.h"

namespace skip {
namespace {

// Each unit has a plan that decides what Load and Show report to the listener. Commands change
// plans while the game runs.
class ScriptedAdverts : public AdvertService, public Mortal {
 public:
  bool Start(std::function<void(AdEvent)> listener) override {
    tell = std::move(listener);
    // Ready is told before Start returns, so the listener must be able to take an event already
    // during this call.
    tell({.kind = AdEvent::Ready});
    return true;
  }
  void Load(AdFormat format, const std::string& unit) override {
    // The answer comes later and not within the call, and the plan is looked up only then: a
    // command given in between still counts.
    engine().schedule->In(*this, 1, [this, format, unit] {
      const Plan& plan = PlanOf(unit);
      const bool fills = plan.fills;
      tell({.kind = fills ? AdEvent::Loaded : AdEvent::LoadFailed,
            .format = format,
            .unit = unit,
            .network = kName,
            .revenue = plan.price});
    });
  }
  void Show(AdFormat format, const std::string& unit, int seconds) override {
    // A banner follows no plan and reports no events; it only opens its window.
    if (format == AdFormat::Banner) {
      bannerShown = true;
      return GameFlow::OpenWnd<BannerBgWnd>();
    }
    // A copy, because the card closes later and a command may change the plan by then. So all
    // events of one show carry the same price.
    const Plan plan = PlanOf(unit);
    const auto say = [this, format, unit, plan](AdEvent::Kind kind) {
      tell({.kind = kind, .format = format, .unit = unit, .network = kName, .revenue = plan.price});
    };
    // Nothing at all is told, neither a failure nor a close, so whoever waits for this advert
    // needs a patience of its own.
    if (plan.hangs) return;
    if (plan.breaks) return say(AdEvent::ShowFailed);
    say(AdEvent::Shown);
    // Paid comes before the card is opened, so the revenue counts even if the player does not stay
    // to the end.
    say(AdEvent::Paid);
    revenue += plan.price;
    const bool native = format == AdFormat::Native && seconds > 0;
    HouseCards::Instance().Show(
        [say](bool stayed) {
          // Earned must come before Closed, and only for those who stayed; Closed comes either
          // way.
          if (stayed) say(AdEvent::Earned);
          say(AdEvent::Closed);
        },
        native ? static_cast<float>(seconds) : HouseCards::kLength);
  }
  void Hide(const std::string&) override {
    bannerShown = false;
    GameFlow::Close<BannerBgWnd>();
  }

  void ShowDebugger() override {
    // Lists only units that were looked up or commanded so far, since a plan comes into being at
    // its first use.
    for (const auto& [unit, plan] : plans)
      GameLog::Info("Advert {0}: {1} at {2}", unit, plan.fills ? "fills" : "empty", plan.price);
  }
  // False until the command "consent fills" was given, as that unit starts out empty.
  bool NeedsConsent() override { return PlanOf("consent").fills; }
  void AskConsent(std::function<void(bool)> done) override {
    MessageBoxWnd::Show({.content = "May adverts know what you like here?",
                         .onOk = [done] { done(true); },
                         .onCancel = [done] { done(false); }});
  }

  // "UNIT fills [PRICE]", "UNIT empty", "UNIT breaks", "UNIT hangs"
  void Take(const std::string& words) {
    std::istringstream line(words);
    std::string unit, what;
    double price = kPrice;
    line >> unit >> what >> price;
    // Without a readable price the stream has failed, and the stream decides, not the number,
    // which a failed read may have set to 0. So "UNIT fills 0.5" costs 0.5 and "UNIT fills" 0.01.
    // Whatever is not "empty" fills, as an advert has to load before it can break or hang.
    plans[unit] = {what != "empty", what == "breaks", what == "hangs", line ? price : kPrice};
    // Loading at once lets the new plan be known without another request. Before Start tell is
    // empty, and calling it would throw.
    if (tell) Load(AdUnits::FormatOf(unit), unit);  // while the guest sleeps nobody waits for it
  }

  bool bannerShown = false;
  double revenue = 0;

 private:
  static constexpr const char* kName = "lake";
  static constexpr double kPrice = 0.01;
  struct Plan {
    bool fills = true, breaks = false, hangs = false;
    double price = kPrice;
  };
  // Native ones, the offer and the question come only when they are asked for.
  const Plan& PlanOf(const std::string& unit) {
    const bool rare = unit == AdUnits::Offer || unit == "consent" || unit.starts_with("native");
    // The default is stored at the first look and later ones find the same entry. References into
    // the map stay good while others are added.
    return plans.try_emplace(unit, Plan{.fills = !rare}).first->second;
  }
  std::function<void(AdEvent)> tell;
  std::map<std::string, Plan> plans;
};

const Behind<AdvertService, ScriptedAdverts> door;

// Null if another kind of service is in use; the command and the probe then do nothing.
ScriptedAdverts* Scripted() { return dynamic_cast<ScriptedAdverts*>(&advertService()); }

const RegisteredCommand advert{73, "advert", [](const std::string& words) {
                                 if (ScriptedAdverts* service = Scripted()) service->Take(words);
                               }};

class AdvertProbe : public DriveProbe {
  void Describe(nlohmann::json& state) const override {
    const AdMax* adverts = AdMax::Find();
    if (!adverts || !adverts->IsStarted() || !Scripted()) return;
    state["advert"] = {{"showing", adverts->OnScreen()},
                       {"banner", Scripted()->bannerShown},
                       {"revenue", Scripted()->revenue}};
  }
};
const AdvertProbe probe;

// Wakes the adverts as soon as the game is ready. From the next frame on they tell themselves
// whether the start waits for one.
class AdvertStart : public Component {
 public:
  void OnCreated() override {
    // True at the first question, false at all later ones: the start is held back just once on
    // this account.
    engine().messages->Answer(MessageNames::StartWaits, *this, [this] {
      AdMax::Instance();
      return !std::exchange(awake, true);
    });
  }

 private:
  bool awake = false;
};
const Registered<AdvertStart> start{"AdvertStart"};

}  // namespace
}  // namespace skip
