#include "services/analytics/AnalyticDataHelper.h"

#include "data/state/GameState.h"
#include "engine/core/Log.h"
#include "engine/host/Device.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/core/Reports.h"

namespace skip {

static const Registered<AnalyticDataHelper> registered{"AnalyticDataHelper"};

namespace {

// Takes the reports of the rooms below.
class FromBelow : public Reports::Receiver {
 public:
  void Event(const std::string& name, const Reports::Properties& properties) override {
    AnalyticHelper::QVFireEvent(name, ReportValues(properties.begin(), properties.end()));
  }
  void UserProperty(const std::string& name, const std::string& value) override {
    AnalyticDataHelper::SetUserProperty(name, value);
  }
};
const Behind<Reports::Receiver, FromBelow> door;

}  // namespace

bool AnalyticDataHelper::OpenTrack() {
  struct Switch {
    const bool on = SecurePrefs::GetInt("Analytics.Open", 1) == 1;  // as it stood at the start
  };
  return engine().Own<Switch>().on;
}

void AnalyticDataHelper::Track(const std::string& name, const ReportValues& values) {
  if (OpenTrack()) Guarded("track " + name, [&] { analyticsService().Track(name, values); });
}

void AnalyticDataHelper::SetUserProperty(const std::string& name, ReportValue value) {
  if (OpenTrack())
    Guarded("user property " + name, [&] { analyticsService().SetUser({{name, value}}); });
}

void AnalyticDataHelper::OnCreated() {
  ComponentSingleton::OnCreated();
  if (IsInstance()) AnalyticHelper::Initialize();
}

void AnalyticDataHelper::OnStarted() {
  const Device& device = *engine().device;
  Track("game_start", {{"device", gameState().isPad == 1 ? "Pad" : "Phone"},
                       {"model", device.Model()},
                       {"version", std::string(GameConst::AppVersion)},
                       {"memory", device.MemoryMb()},
                       {"channel", gameState().OtherChannel.Get()}});
  if (!AnalyticHelper::IsReturning()) Track("device_active");
  if (OpenTrack())
    analyticsService().SetUserOnce(
        {{"first_open", SecurePrefs::GetString(SavedKeys::FirstOpenDate, ShortDateText(Now()))}});
}

void AnalyticDataHelper::OnPause(bool paused) {
  if (paused) RecordGameTime();
  stretchBegan = engine().clock.RealNow();
}

void AnalyticDataHelper::RecordGameTime() {
  Track("play_time", {{"seconds", engine().clock.RealNow() - stretchBegan}});
}

}  // namespace skip
