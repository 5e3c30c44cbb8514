/*
 * Sends reports about the game and its play to the analytics service, with the state they need.
 * Reports of lower rooms come in through FromBelow, which passes them to AnalyticHelper, to Track
 * or to SetUserProperty. Track and SetUserProperty send nothing while OpenTrack is false.
 * OnInstance sets up the service's switch and AnalyticHelper, OnStarted begins the sequence that
 * tells of the start, and each pause closes a stretch of play time.
 */
#include "services/analytics/AnalyticDataHelper.h"

#include <algorithm>
#include <cmath>

#include "data/state/GameState.h"
#include "data/state/RecordStore.h"
#include "data/tables/SongTable.h"
#include "engine/core/Log.h"
#include "engine/host/Device.h"
#include "hub/start/MainScript.h"
#include "services/analytics/AnalyticHelper.h"
#include "services/remote/CloudServices.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/core/Reports.h"
#include "shell/util/CommonUtil.h"

namespace skip {

static const Registered<AnalyticDataHelper> registered{"AnalyticDataHelper"};

namespace {

constexpr const char* kSession = "Analytics.SessionDuration";

// Takes the reports of the rooms below.
class FromBelow : public Reports::Receiver {
 public:
  void Event(const std::string& name, const Reports::Properties& properties) override {
    AnalyticHelper::QVFireEvent(name, ReportValues(properties.begin(), properties.end()));
  }
  // A milestone goes both ways, while Event uses only AnalyticHelper and Track only the service
  // below.
  void Milestone(const std::string& name, const Reports::Properties& properties) override {
    const ReportValues values(properties.begin(), properties.end());
    AnalyticHelper::QVFireEvent(name, values, true, true);
    AnalyticDataHelper::Track(name, values);
  }
  void Track(const std::string& name, const Reports::Properties& properties) override {
    AnalyticDataHelper::Track(name, ReportValues(properties.begin(), properties.end()));
  }
  void UserProperty(const std::string& name, const std::string& value) override {
    AnalyticDataHelper::SetUserProperty(name, value);
  }
};
const Behind<Reports::Receiver, FromBelow> door;

// What a player's own songs are called stays with the player.
const std::string kOwnSong = "own";
std::string NameOutside(const SongData& song) { return song.SongId < 1 ? kOwnSong : song.Name; }

// By size and shape. The game itself goes by the size alone (isPad).
std::string DeviceKind() {
  const auto width = static_cast<float>(engine().Width());
  const auto height = static_cast<float>(engine().Height());
  const float dots = engine().device->DotsPerInch();
  // A screen of 2400 by 1080 is slim, as 2400 >= 2160, and so a phone at any size. One of 2048 by
  // 1536 is not; at 264 dots per inch its diagonal is 2560 / 264, about 9.7 inches, which makes it
  // a pad. An unknown density of 0 gives "Phone" before anything is divided by it.
  const bool slim = std::max(width, height) >= 2 * std::min(width, height);
  return !slim && dots > 0 && std::hypot(width, height) / dots > 6.5f ? "Pad" : "Phone";
}

}  // namespace

bool AnalyticDataHelper::OpenTrack() {
  struct Switch {
    // Read when the Switch is made and constant from then on, so a later change of the setting
    // does not reach it.
    const bool on = CommonUtil::GetBool("Analytics.Open", true);
  };
  return engine().Own<Switch>().on;
}

// The values are taken by copy, since a reward gets its network added here.
void AnalyticDataHelper::Track(const std::string& name, ReportValues values) {
  if (name == "reward") {  // by whom; what another kind of advert has paid is no such thing
    if (gameState().NativeReplaceADV) return;
    values.emplace_back("network", gameState().networkNameAdv);
  }
  if (!OpenTrack()) return;
  // Track is static and can be called while there is no helper; the service is told all the same.
  if (AnalyticDataHelper* helper = Find()) helper->tracking.Tell(name, values);
  Guarded("track " + name, [&] { analyticsService().Track(name, values); });
}

// For ids below 1 both fields say "own", so neither the number nor the title of a player's song is
// in them.
ReportValues AnalyticDataHelper::About(const SongData& song) {
  return {{"song", song.SongId < 1 ? kOwnSong : std::to_string(song.SongId)},
          {"name", NameOutside(song)}};
}

void AnalyticDataHelper::SetUserProperty(const std::string& name, ReportValue value) {
  if (OpenTrack())
    Guarded("user property " + name, [&] { analyticsService().SetUser({{name, value}}); });
}

// OpenTrack is asked here as well, because GrowRevenue is evaluated before SetUserProperty could
// refuse; without this the saved total would grow while nothing is sent.
void AnalyticDataHelper::SetAddTotalGameTime(double seconds) {
  if (OpenTrack())
    SetUserProperty("total_game_time",
                    RecordStore::Instance().GrowRevenue("Analytics.TotalGameTime", seconds));
}
void AnalyticDataHelper::SetAddTotalCar(int cards) {
  if (OpenTrack())
    SetUserProperty("total_car", static_cast<int>(RecordStore::Instance().GrowRevenue(
                                     "Analytics.TotalCards", cards)));
}

void AnalyticDataHelper::SetPageShow(const std::string& page, ReportValues values, int songId) {
  struct Entered {
    bool told = false;
  };
  // The exchange gives the old value and leaves true, so only the first page adds this report,
  // ahead of its own.
  if (!std::exchange(engine().Own<Entered>().told, true))
    Track("enter_game_success", {{"page", page}});
  // Values from the caller go out as they are: neither the page nor the song is added to them.
  if (!values.empty()) return Track("page_show", std::move(values));
  values.emplace_back("page", page);
  // An id of 0 means no song, and one that the table does not know is left out in the same way.
  if (const SongRef song = songId == 0 ? nullptr : SongTable::Instance().GetItem(songId)) {
    values.emplace_back("song", songId);
    values.emplace_back("song_name", NameOutside(*song));
  }
  Track("page_show", std::move(values));
}

void AnalyticDataHelper::SetButtonClick(const std::string& button, const std::string& page,
                                        int songId) {
  ReportValues values{{"button", button}, {"page", page}};
  if (songId != 0) values.emplace_back("song", songId);
  Track("button_click", std::move(values));
}

void AnalyticDataHelper::OnInstance() {
  Guarded("tracking", [] { analyticsService().SetTracking(OpenTrack()); });
  AnalyticHelper::Initialize();
}

void AnalyticDataHelper::OnStarted() {
  if (OpenTrack()) Run(TellOfStart());
}

Sequence AnalyticDataHelper::TellOfStart() {
  // How long the player stayed the last time; this time may have a pause soon.
  const double last{RecordStore::Instance().GetRecordDataFloat(kSession, 0, 0)};
  // All reports name the test group, and newcomers get theirs from the newest table, which a
  // server may have.
  co_await Until{[] { return !MainScript::Find() || MainScript::Find()->Ready(); }};
  const Device& device = *engine().device;
  // These must be set before the Track calls below, as super properties go along with the reports
  // that follow them.
  analyticsService().SetSuperProperties({{"device", DeviceKind()},
                                         {"model", device.Model()},
                                         {"version", std::string(GameConst::AppVersion)},
                                         {"memory", device.MemoryMb()},
                                         {"processor", gameState().GetProcessorFrequency()},
                                         {"channel", gameState().OtherChannel.Get()}});
  if (!AnalyticHelper::IsReturning()) Track("device_active");
  analyticsService().SetUserOnce(
      {{"first_open", SecurePrefs::GetString(SavedKeys::FirstOpenDate, ShortDateText(Now()))}});
  // The answer is posted to the engine, so KeepChannel does not run inside the service's callback.
  // The text moves into the posted task, because the argument ends with the callback.
  analyticsService().StartAttribution([](std::string conversion) {
    engine().Post([conversion = std::move(conversion)] { CloudServices::KeepChannel(conversion); });
  });
  analyticsService().LogAttribution("start", {});
  Track("game_start", {{"last_session", last}});
}

// On return only the start of the stretch is set anew, which keeps the pause out of the play time.
// Begun at 100, paused at 160 and resumed at 400, the first stretch is 60 seconds and the next one
// counts from 400.
void AnalyticDataHelper::OnPause(bool paused) {
  if (paused) RecordGameTime();
  stretchBegan = engine().clock.RealNow();
}

void AnalyticDataHelper::RecordGameTime() {
  const double seconds = engine().clock.RealNow() - stretchBegan;
  // Moves the start up to now, so a second call counts only what has passed since this one.
  stretchBegan += seconds;
  sessionDuration += seconds;
  // Stores the whole session so far, not just this stretch, so the last pause leaves the full
  // length for TellOfStart at the next start. SetAddTotalGameTime below gets the stretch alone, as
  // it adds to a saved total.
  RecordStore::Instance().SetRecordDataFloat(kSession, static_cast<float>(sessionDuration), 0);
  // Taking PlayCount sets it back to 0, so each report names the songs since the one before. That
  // happens even when Track sends nothing.
  Track("play_time", {{"seconds", seconds}, {"songs", std::exchange(gameState().PlayCount, 0)}});
  SetAddTotalGameTime(seconds);
}

}  // namespace skip
