#include "guests/adverts/AdRevenue.h"

#include <algorithm>
#include <string>

#include "data/state/GameState.h"
#include "data/state/RecordStore.h"
#include "guests/adverts/AdvertService.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/util/Format.h"

namespace skip {
namespace {

constexpr double kLarge = 1;     // an advert worth so much is news of its own
constexpr double kLargeSum = 4;  // and so is such a sum
constexpr int kSegment = 888;

// Those that begin anew each time, and those that report once in a player's life.
constexpr double kRepeating[] = {0.01, 0.05, 0.1, 0.001};
constexpr double kOnce[] = {0.1, 0.15, 0.2, 0.25, 0.3, 0.35, 0.4, 0.45,
                            0.5, 0.55, 0.6, 0.65, 0.7, 0.75, 0.8};

std::string Named(const char* kind, double sum) {
  return FormatText("ad_revenue_{0}_{1}", kind, static_cast<int>(sum * 1000 + 0.5));
}

void Report(const std::string& name, double value) {
  const ReportValues values{{"value", value}, {"currency", std::string("USD")}};
  AnalyticHelper::QVFireEvent(name, values, true, true);
  AnalyticDataHelper::Track(name, values);
}

double Grow(const std::string& key, double by) {
  RecordStore& records = RecordStore::Instance();
  const double sum = records.GetRevenue(key) + by;
  records.SetRevenue(key, sum);
  return sum;
}

}  // namespace

void AdRevenue::Hear(const AdEvent& event) {
  if (event.kind == AdEvent::Paid) CalRevenue(event);
  const bool counts = event.format == AdFormat::Rewarded || event.format == AdFormat::Interstitial;
  if (event.kind == AdEvent::Loaded && counts) SetDayEcpm(event.revenue);
}

void AdRevenue::CalRevenue(const AdEvent& paid) {
  RecordStore& records = RecordStore::Instance();
  const double more = paid.revenue + gameState().revenue;
  records.SetPlayerRevenue(records.PlayerRevenue() + more);

  const auto impression = [&](const char* name, double value) {
    AnalyticDataHelper::Track(
        name, {{"value", value}, {"currency", std::string("USD")}, {"network", paid.network}});
  };
  if (paid.revenue >= kLarge) {
    impression("ad_revenue_large", paid.revenue);
  } else {
    impression("ad_impression", paid.revenue);
    impression("ad_impression_5", paid.revenue * 5);
    impression("ad_impression_10", paid.revenue * 10);
  }

  for (const double limit : kRepeating) {
    const std::string name = Named("each", limit);
    const std::string key =
        limit == kRepeating[0] ? std::string(SavedKeys::Total_Ads_Revenue) : name;
    const double sum = Grow(key, more);
    if (sum < limit) continue;
    Report(sum >= kLargeSum ? "ad_revenue_large" : name, sum);
    records.SetRevenue(key, 0);
  }
  for (const double limit : kOnce) {
    const std::string name = Named("all", limit);
    if (Grow(name, more) < limit || records.GetRecordDataInt(name + "_told", 0, 0) == 1) continue;
    Report(name, 1);
    records.SetRecordDataInt(name + "_told", 1, 0);
  }
}

void AdRevenue::SetDayEcpm(double revenue) {
  GameState& state = gameState();
  if (state.DaySetEcpm) return;
  state.DaySetEcpm = true;
  state.EcpmRevenue = revenue * 1000;
  SetMaxReportKeywords();
}

void AdRevenue::SetMaxReportKeywords() {
  const double worth = gameState().EcpmRevenue;
  if (worth <= 0) return;
  advertService().SetSegment(kSegment, {1, std::min(static_cast<int>(worth / 10) + 1, 6)});
}

}  // namespace skip
