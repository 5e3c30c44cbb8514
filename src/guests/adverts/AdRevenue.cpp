/*
 * Books what adverts earn and reports it. A Paid event adds to the player's sum, is reported by
 * itself, and then grows a set of running sums, each of which reports when it reaches its limit. A
 * Loaded event of a rewarded advert or an interstitial sets the day's worth once, which picks the
 * segment given to the advert service. The sums live in RecordStore under the same names that the
 * reports carry, so renaming a report also starts its sum anew.
 */
#include "guests/adverts/AdRevenue.h"

#include <algorithm>
#include <string>

#include "data/state/GameState.h"
#include "data/state/RecordStore.h"
#include "engine/host/Device.h"
#include "guests/adverts/AdReports.h"
#include "guests/adverts/AdvertService.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/core/GameLog.h"
#include "shell/util/Format.h"

namespace skip {
namespace {

constexpr double kLarge = 1;     // an advert worth so much is news of its own
constexpr double kLargeSum = 4;  // and so is such a sum
constexpr int kSegment = 888;

// The sum of all adverts reports at the first of these and begins anew, as the other
// repeating ones do; the rest report once in a player's life. What the evaluations
// compare with are numbers of single precision.
constexpr float kTotal = 0.01f;
// Sums are doubles and a limit is widened when compared: 0.1f becomes about 0.1000000015, so a sum
// of exactly 0.1 does not reach it yet.
constexpr float kRepeating[] = {0.05f, 0.1f, 0.001f};
// 0.1 stands in the list above as well. The two sums stay apart because their names hold "each"
// and "all".
constexpr float kOnce[] = {0.1f, 0.15f, 0.2f, 0.25f, 0.3f, 0.35f, 0.4f, 0.45f,
                           0.5f, 0.55f, 0.6f, 0.65f, 0.7f, 0.75f, 0.8f};

// How one advert is told of: at several values, for campaigns that bid by them.
constexpr struct {
  // A row multiplies the revenue by its times: an advert of 0.02 goes out as 0.02, 0.1 and 0.2,
  // and once more as ad_revenue, which is not tracked.
  const char* name;
  int times;
  bool attributed, tracked;
} kImpressions[] = {{"ad_impression", 1, true, true},
                    {"ad_impression_5", 5, false, true},
                    {"ad_impression_10", 10, false, true},
                    {"ad_revenue", 1, true, false}};

// The half rounds to the nearest thousandth. 0.7f is slightly less than 0.7 and would be cut to
// 699 without it; so it becomes 700.
std::string Named(const char* kind, double sum) {
  return FormatText("ad_revenue_{0}_{1}", kind, static_cast<int>(sum * 1000 + 0.5));
}

ReportValues Worth(double value) { return {{"value", value}, {"currency", std::string("USD")}}; }

void Report(const std::string& name, double value, bool attributed = true) {
  AnalyticHelper::QVFireEvent(name, Worth(value), true, attributed);
  AnalyticDataHelper::Track(name, Worth(value));
}

void ReportSum(const std::string& name, double sum) {
  // A sum of 4 or more is tracked under the name for large ones only, and its usual report is left
  // out.
  if (sum < kLargeSum) return Report(name, sum);
  AnalyticDataHelper::Track("ad_revenue_large", Worth(sum));
}

void ReportImpression(const AdEvent& paid) {
  const auto track = [&](const std::string& name, double value) {
    ReportValues values = Worth(value);
    values.emplace_back("network", paid.network);
    values.emplace_back("format", AdReports::NameOf(paid.format));
    AnalyticDataHelper::Track(name, values);
  };
  // A large advert skips the impressions, but CalRevenue still adds it to the sums afterwards.
  if (paid.revenue >= kLarge) return track("ad_revenue_large", paid.revenue);
  for (const auto& [name, times, attributed, tracked] : kImpressions) {
    AnalyticHelper::QVFireEvent(name, Worth(paid.revenue * times), false, attributed);
    if (tracked) track(name, paid.revenue * times);
  }
}

}  // namespace

void AdRevenue::Hear(const AdEvent& event) {
  if (event.kind == AdEvent::Paid) CalRevenue(event);
  const bool counts = event.format == AdFormat::Rewarded || event.format == AdFormat::Interstitial;
  if (event.kind == AdEvent::Loaded && counts) SetDayEcpm(event.revenue);
}

void AdRevenue::CalRevenue(const AdEvent& paid) {
  RecordStore& records = RecordStore::Instance();
  // The game state's revenue is added to every paid advert. It counts in the sums, while
  // ReportImpression sees only what the service paid.
  const double more = paid.revenue + gameState().revenue;
  records.SetPlayerRevenue(records.PlayerRevenue() + more);

  ReportImpression(paid);

  CalRevenue(more);
  for (const float limit : kRepeating) {
    const std::string name = Named("each", limit);
    const double sum = records.GrowRevenue(name, more);
    // With a limit of 0.05, two adverts of 0.03 make 0.06: that is reported whole and the sum
    // returns to 0, so the 0.01 above the limit is not carried over.
    if (sum < limit) continue;
    ReportSum(name, sum);
    records.SetRevenue(name, 0);
  }
  for (const float limit : kOnce) {
    const std::string name = Named("all", limit);
    // The sum grows first, so it goes on growing even after its report has been told.
    if (records.GrowRevenue(name, more) < limit ||
        records.GetRecordDataInt(name + "_told", 0, 0) == 1)
      continue;
    // The value is a plain 1: what counts is that the limit was reached, not the sum.
    Report(name, 1);
    records.SetRecordDataInt(name + "_told", 1, 0);
  }
}

void AdRevenue::CalRevenue(double more) {
  RecordStore& records = RecordStore::Instance();
  const double total = records.Total_Ads_Revenue() + more;
  records.SetTotal_Ads_Revenue(total < kTotal ? total : 0);
  if (total < kTotal) return;
  const std::string name = Named("each", kTotal);
  // A total of 0.02 sends 0.016 as ad_revenue_each_10_80 and 0.018 as ad_revenue_each_10_90, both
  // without attribution, before the full value.
  if (total < kLargeSum) {  // some campaigns bid by a part of it
    Report(name + "_80", total * 0.8, false);
    Report(name + "_90", total * 0.9, false);
  }
  ReportSum(name, total);
}

void AdRevenue::SetDayEcpm(double revenue) {
  GameState& state = gameState();
  // The first load wins; until the flag is cleared, later ones change nothing.
  if (state.DaySetEcpm) return;
  state.DaySetEcpm = true;
  state.EcpmRevenue = static_cast<float>(revenue * 1000);
  SetMaxReportKeywords();
}

void AdRevenue::SetMaxReportKeywords() {
  const GameState& state = gameState();
  const float worth = state.EcpmRevenue;
  const int memory = engine().device->MemoryMb();
  GameLog::Info("Adverts: {0} player, {1} memory, by {2}, worth {3}",
                Now() - state.OpenDate.Get() > std::chrono::days(1) ? "old" : "new",
                memory < 3 * 1024    ? "little"
                : memory <= 7 * 1024 ? "some"
                                     : "much",
                state.InstallChannel.Get(), worth);
  if (worth <= 0) return;
  // Steps of ten, from 1 up to 6: a worth of 5 gives 1, 12 gives 2, and 50 or more gives 6. A
  // worth of zero or less sets no segment.
  advertService().SetSegment(kSegment, {1, std::min(static_cast<int>(worth / 10) + 1, 6)});
}

}  // namespace skip
