/*
 * Gathers what happens in the game into named reports and hands them to the analytics service.
 * Song, equipment and milestone calls all pass through the string form of QVFireEvent, which adds
 * the shared values, and then SendEvent checks the switch and delivers. Screen reports go straight
 * to SendEvent with no values. The returning flag and the current page sit in one Player owned by
 * the engine, so Initialize has to run before the first report and SetLocaltion before a report
 * can name a page.
 */
#include "services/analytics/AnalyticHelper.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/remote/CloudServices.h"
#include "shell/core/GameLog.h"
#include "shell/prefs/SecurePrefs.h"
#include "shell/util/DateTime.h"
#include "shell/util/Numbers.h"

namespace skip {
namespace {

constexpr std::string_view kDayKey = "Analytics.LastDay";  // day of the year of the last start

struct Player {
  bool returningUser = false;
  std::string currentLocation;
};
Player& player() { return engine().Own<Player>(); }

int PlayedSong() {  // 0: the player is at home
  const GameState& state = gameState();
  return state.playSong && state.Gamestate != GamePhase::INHOME ? state.playSong->SongId : 0;
}

struct ToText {
  std::string operator()(bool value) const { return value ? "true" : "false"; }
  std::string operator()(int value) const { return NumberText(value); }
  std::string operator()(std::int64_t value) const { return std::to_string(value); }
  std::string operator()(double value) const { return NumberText(value); }
  std::string operator()(const std::string& value) const { return value; }
};

// Flags and plain ints always become texts, as the event log takes none of them; doubles and
// 64-bit numbers stay numbers unless numbersToo is set. So true turns into "true" either way,
// while a double 0.5 stays a double for the log and becomes text for attribution.
ReportValues AsTexts(ReportValues values, bool numbersToo) {
  for (auto& [key, value] : values) {
    const bool number =
        std::holds_alternative<double>(value) || std::holds_alternative<std::int64_t>(value);
    if (!number || numbersToo) value = std::visit(ToText{}, value);
  }
  return values;
}

}  // namespace

void AnalyticHelper::Initialize() {
  // The old day must be read before the next line overwrites it, or every player would count as
  // returning. A missing key reads as 0, which means a first start.
  player().returningUser = SecurePrefs::GetInt(kDayKey, 0) > 0;
  SecurePrefs::SetInt(kDayKey, DayOfYear(Now()));
  QVFireEvent(AnalyticsEventId::qv_AnalyticHelper);
}

bool AnalyticHelper::IsReturning() { return player().returningUser; }

void AnalyticHelper::QVFireEvent(AnalyticsEventId id, ReportValues values, bool paged,
                                 bool reportAttribution) {
  // While NativeReplaceADV is set this event is dropped here; the string form below makes no such
  // check.
  if (id == AnalyticsEventId::adv_show_success && gameState().NativeReplaceADV) return;
  QVFireEvent(std::string(NameOf(id)), std::move(values), paged, reportAttribution);
}

void AnalyticHelper::QVFireEvent(const std::string& name, ReportValues values, bool paged,
                                 bool reportAttribution) {
  const Player& who = player();
  // Button names are also told to the second kind of report, with the page even when paged is
  // false.
  if (name.starts_with("btn_"))
    AnalyticDataHelper::SetButtonClick(name, who.currentLocation, PlayedSong());
  // The flag is turned into an int, so it goes out as a number's text and not as "true" or
  // "false".
  values.emplace_back("returning", int{who.returningUser});
  if (paged && !who.currentLocation.empty()) values.emplace_back("location", who.currentLocation);
  SendEvent(name, values, reportAttribution);
}

void AnalyticHelper::QVSongEvent(AnalyticsEventId id, int songId, ReportValues values,
                                 bool reportAttribution) {
  // The song goes in front, so the order is song, the caller's values, returning, location.
  values.emplace(values.begin(), "song", songId);
  QVFireEvent(id, std::move(values), true, reportAttribution);
}

void AnalyticHelper::QVEquipEvent(AnalyticsEventId id, const std::string& equipment,
                                  ReportValues values, bool reportAttribution) {
  values.emplace(values.begin(), "equipment", equipment);
  QVFireEvent(id, std::move(values), true, reportAttribution);
}

void AnalyticHelper::QVMilestone(int number, Milestones events) {
  // The number has to match exactly: with milestones 5 and 10, a jump from 4 to 6 fires nothing.
  // Call it for each step of growth, and once per step, since a repeated number fires again.
  for (const auto& [milestone, event] : events)
    if (number == milestone) QVFireEvent(event, {}, true, true);
}

void AnalyticHelper::StartLevel(int songId) { GameLog::Debug("Song {0} begins", songId); }
void AnalyticHelper::FinishLevel(int songId) { GameLog::Debug("Song {0} went well", songId); }
void AnalyticHelper::FailLevel(int songId) { GameLog::Debug("Song {0} did not go well", songId); }

void AnalyticHelper::SetLocaltion(std::string_view window) {
  player().currentLocation = "page_" + LowerCase(window);
  SendEvent(player().currentLocation, {}, false);
  AnalyticDataHelper::SetPageShow(player().currentLocation, {}, PlayedSong());
}

void AnalyticHelper::FirstShowWndEvnet(std::string_view window) {
  SendEvent("first_show_" + std::string(window), {}, false);
}

void AnalyticHelper::SendEvent(const std::string& name, const ReportValues& values,
                               bool reportAttribution) {
  if (!AnalyticDataHelper::OpenTrack()) return;
  // The texts are made now and kept by copy, because the act may run long after the caller's list
  // is gone.
  CloudServices::WhenReady([name, texts = AsTexts(values, false)] {
    Guarded("report " + name, [&] { analyticsService().LogEvent(name, texts); });
  });
  // Attribution does not wait for WhenReady; it is told at once, with every value as text.
  if (reportAttribution)
    Guarded("attribution " + name,
            [&] { analyticsService().LogAttribution(name, AsTexts(values, true)); });
}

}  // namespace skip
