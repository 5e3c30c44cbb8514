/*
 * Turns what the advert service tells into analytics. Hear tracks an event under a name made of
 * format and kind, then fires the fixed report ids that kReports lists for that pair. Placed,
 * Chosen and Requested cover what happens around a show. Two things outlive a call: the network
 * names in the game state, and the place that Placed stores and that Hear and Chosen send along,
 * so Placed has to run before the advert it speaks of is shown.
 */
#include "guests/adverts/AdReports.h"

#include <array>

#include "data/state/GameState.h"
#include "guests/adverts/AdMax.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/doors/Screens.h"

namespace skip {
namespace {

using enum AnalyticsEventId;
using enum AdFormat;

// Indexed by the value of AdFormat, so the order must follow that enum: Native is 4 and gives
// "native".
constexpr std::array kFormats{"rewarded", "interstitial", "banner", "open", "native", "offer"};
// Indexed by AdEvent::Kind in the same way. "ready" is never sent, but it holds index 0, so that
// Paid, which is 8, finds "paid".
constexpr std::array kKinds{"ready",   "loaded", "load_failed", "shown", "show_failed",
                            "clicked", "earned", "closed",      "paid",  "removed"};

// For which an advert was wanted last.
struct Moment {
  // Stays until the next Placed, so events that come in between carry this place, loads included.
  std::string place;
};

// What the evaluations know under names of their own.
constexpr struct {
  // A pair may stand here more than once, and then each of its rows fires: a rewarded advert that
  // is shown sends both adv_show_open and adv_show_call.
  AdFormat format;
  AdEvent::Kind kind;
  AnalyticsEventId report;
} kReports[] = {
    {Rewarded, AdEvent::Shown, adv_show_open},
    {Rewarded, AdEvent::Shown, adv_show_call},
    {Rewarded, AdEvent::Clicked, adv_click},
    {Rewarded, AdEvent::ShowFailed, adv_showcall_fail},
    {Rewarded, AdEvent::ShowFailed, adv_show_fail},
    {Interstitial, AdEvent::Loaded, adi_request},
    {Interstitial, AdEvent::LoadFailed, adi_request_fail},
    {Interstitial, AdEvent::ShowFailed, adi_request_fail},
    {Interstitial, AdEvent::Shown, adi_show_success},
    {Interstitial, AdEvent::Clicked, adi_click},
    {AppOpen, AdEvent::Loaded, open_ads_Loaded},
    {AppOpen, AdEvent::Shown, open_ads_show_success},
};

// Remembers a network per format: at loading for rewarded ones and interstitials, at showing for
// native ones. Other formats have no memory, and NetworkOf gives an empty name for them.
void KeepNetwork(const AdEvent& event) {
  GameState& state = gameState();
  if (event.kind == AdEvent::Loaded && event.format == Rewarded)
    state.networkNameAdv = event.network;
  if (event.kind == AdEvent::Loaded && event.format == Interstitial)
    state.networkNameAdi = event.network;
  if (event.kind == AdEvent::Shown && event.format == Native)
    state.networkNameNative = event.network;
}

// Some tell it only when they load one.
std::string NetworkOf(const AdEvent& event) {
  const GameState& state = gameState();
  // The event's own network wins; the remembered one only fills a gap.
  if (!event.network.empty()) return event.network;
  return event.format == Rewarded       ? state.networkNameAdv
         : event.format == Interstitial ? state.networkNameAdi
         : event.format == Native       ? state.networkNameNative
                                        : "";
}

// The very first one that a player has seen.
void ReportFirst(Saved<int>& shown, AnalyticsEventId report, const std::string& purpose) {
  // The mark is set before the report goes out, so later calls with the same mark end here.
  if (shown >= 1) return;
  shown = 1;
  AnalyticHelper::QVFireEvent(report, {{"purpose", purpose}});
}

}  // namespace

std::string AdReports::NameOf(AdFormat format) {
  return kFormats.at(static_cast<std::size_t>(format));
}

void AdReports::Hear(const AdEvent& event, RewardAdType purpose) {
  // Goes first, because a Loaded event without a network clears the remembered name, and the
  // report below then shows none instead of an older one.
  KeepNetwork(event);
  // Ready speaks of the service and not of an advert. Its format may be just the default,
  // Rewarded, and would be counted as such.
  if (event.kind == AdEvent::Ready) return;
  // The qualifier is needed: inside this class a plain NameOf finds only the member that takes an
  // AdFormat.
  const std::string window = screens().ActiveWindowName(), wish(skip::NameOf(purpose));
  AnalyticDataHelper::Track(NameOf(event.format) + "_" + kKinds.at(event.kind),
                            {{"purpose", wish},
                             {"window", window},
                             {"unit", event.unit},
                             {"network", NetworkOf(event)},
                             {"place", engine().Own<Moment>().place},
                             {"revenue", event.revenue}});
  GameState& state = gameState();
  if (event.kind == AdEvent::Shown && event.format == Interstitial)
    ReportFirst(state.EventFirstShowAdiSuccess, first_show_adi_success, wish);
  if (event.kind == AdEvent::Shown && event.format == Rewarded)
    ReportFirst(state.EventFirstShowAdvSuccess, first_show_adv_success, wish);
  // Runs through the whole table without stopping at the first match, since pairs repeat.
  for (const auto& [format, kind, report] : kReports)
    if (format == event.format && kind == event.kind)
      AnalyticHelper::QVFireEvent(
          report,
          {{"purpose", wish}, {"window", window}, {"unit", event.unit}, {"code", event.error}});
}

void AdReports::Requested(const std::string& unit) {
  AnalyticDataHelper::Track(NameOf(AdUnits::FormatOf(unit)) + "_request", {{"unit", unit}});
}

void AdReports::Chosen(const std::string& unit) {
  if (AdUnits::FormatOf(unit) != Native) return;
  AnalyticDataHelper::Track("native_chosen", {{"window", screens().ActiveWindowName()},
                                              {"unit", unit},
                                              {"place", engine().Own<Moment>().place}});
}

void AdReports::Placed(const std::string& place, bool native) {
  engine().Own<Moment>().place = place;
  AnalyticDataHelper::Track("native_attempt", {{"result", int{native}}, {"place", place}});
  AnalyticDataHelper::Track("placement", {{"place", place}});
}

}  // namespace skip
