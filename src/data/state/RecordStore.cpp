/*
 * Puts a cache for each value type in front of SecurePrefs, and builds day records, money sums and
 * advert milestones on top of it. Reads go through Remember; writes change the cache and the saved
 * record together, so the two agree. Day records are ordinary ones with the date in their key.
 * PlayerRevenue and SetPlayerRevenue share the milestone index under TJ_Index, and on a new day
 * the first must be called before the second.
 */
#include "data/state/RecordStore.h"

#include <algorithm>

#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"
#include "shell/core/Reports.h"
#include "shell/prefs/SecurePrefs.h"
#include "shell/util/DateTime.h"

namespace skip {
namespace {

constexpr int kFirstMilestone = 4;  // the lowest of the five

// Key "a" with target 7 gives "a_7"; with target 0 or less it stays "a".
std::string MakeKey(std::string_view key, int targetId) {
  return targetId < 1 ? std::string(key) : FormatText("{0}_{1}", key, targetId);
}
std::string MakeDayKey(std::string_view key) {
  return FormatText("{0}_d_{1}", key, ShortDateText(Now()));
}

// Calls read only when the key is not in the cache. The result is kept even if it was the caller's
// fallback, so a later call with a different fallback still gets the first one.
template <class T, class Read>
const T& Remember(std::map<std::string, T>& cache, const std::string& key, Read read) {
  const auto known = cache.find(key);
  return known != cache.end() ? known->second : cache.emplace(key, read()).first->second;
}

// Accepts a decimal comma as well as a point: "1,5" gives 1.5. Text that is no number counts as 0.
double Amount(std::string text) {
  std::replace(text.begin(), text.end(), ',', '.');
  return ParseDouble(text).value_or(0);
}

}  // namespace

// Saved records stay untouched; the next read of each key goes to SecurePrefs again.
void RecordStore::InitRecordData() {
  intCache.clear();
  floatCache.clear();
  textCache.clear();
}

int RecordStore::GetRecordDataInt(std::string_view key, int targetId, int fallback) {
  const std::string full = MakeKey(key, targetId);
  return Remember(intCache, full, [&] { return SecurePrefs::GetInt(full, fallback); });
}
void RecordStore::SetRecordDataInt(std::string_view key, int value, int targetId) {
  const std::string full = MakeKey(key, targetId);
  intCache[full] = value;
  SecurePrefs::SetInt(full, value);
}
float RecordStore::GetRecordDataFloat(std::string_view key, int targetId, float fallback) {
  const std::string full = MakeKey(key, targetId);
  return Remember(floatCache, full, [&] { return SecurePrefs::GetFloat(full, fallback); });
}
void RecordStore::SetRecordDataFloat(std::string_view key, float value, int targetId) {
  const std::string full = MakeKey(key, targetId);
  floatCache[full] = value;
  SecurePrefs::SetFloat(full, value);
}
std::string RecordStore::GetRecordDataStr(std::string_view key, int targetId,
                                          std::string_view fallback) {
  const std::string full = MakeKey(key, targetId);
  return Remember(textCache, full, [&] { return SecurePrefs::GetString(full, fallback); });
}
void RecordStore::SetRecordDataStr(std::string_view key, const std::string& value, int targetId) {
  const std::string full = MakeKey(key, targetId);
  textCache[full] = value;
  SecurePrefs::SetString(full, value);
}

// The key is made anew on each call, so after midnight the same call finds a different record.
int RecordStore::GetRecordDataForDayInt(std::string_view key, int fallback) {
  return GetRecordDataInt(MakeDayKey(key), 0, fallback);
}
void RecordStore::SetRecordDataForDayInt(std::string_view key, int value) {
  SetRecordDataInt(MakeDayKey(key), value, 0);
}
std::string RecordStore::GetRecordDataForDayStr(std::string_view key) {
  return GetRecordDataStr(MakeDayKey(key), 0, "");
}
void RecordStore::SetRecordDataForDayStr(std::string_view key, const std::string& value) {
  SetRecordDataStr(MakeDayKey(key), value, 0);
}

double RecordStore::GetRevenue(std::string_view key) {
  return Amount(GetRecordDataStr(key, 0, "0"));
}
void RecordStore::SetRevenue(std::string_view key, double value) {
  SetRecordDataStr(key, NumberText(value), 0);
}
double RecordStore::GrowRevenue(std::string_view key, double by) {
  const double sum = GetRevenue(key) + by;
  SetRevenue(key, sum);
  return sum;
}
double RecordStore::Total_Ads_Revenue() { return GetRevenue(SavedKeys::Total_Ads_Revenue); }
void RecordStore::SetTotal_Ads_Revenue(double value) {
  SetRevenue(SavedKeys::Total_Ads_Revenue, value);
}

double RecordStore::PlayerRevenue() {
  // No total under today's key means that none has been stored today, so the milestones start
  // again. SetPlayerRevenue does not do this itself: without this call it would go on with the
  // index of the day before.
  const std::string today = GetRecordDataForDayStr(SavedKeys::AdPlayerRevenue);
  if (!today.empty()) return Amount(today);
  SetRecordDataInt(SavedKeys::TJ_Index, kFirstMilestone, 0);
  return 0;
}

void RecordStore::SetPlayerRevenue(double total) {
  const int milestone = GetRecordDataInt(SavedKeys::TJ_Index, 0, 0);
  if (milestone < 0) return;  // all of today's are reported
  const auto& groups = GameConst::AdLTV_OneDay_Top_Dic();
  const auto group = groups.find(GetRecordDataStr(SavedKeys::UserType, 0, "middle"));
  if (group == groups.end()) return;
  // The index runs downwards: 4 reports ad_revenue_top_50, 3 reports ad_revenue_top_40, and 0
  // reports ad_revenue_top_10 and leaves -1, which ends the day's reports. A total that passes
  // several limits at once reports one now and the next on a later call.
  if (milestone < static_cast<int>(group->second.size()) && group->second[milestone] <= total) {
    const Reports::Properties amount{{"value", NumberText(total)}, {"currency", "USD"}};
    Reports::Milestone(FormatText("ad_revenue_top_{0}", milestone * 10 + 10), amount);
    SetRecordDataInt(SavedKeys::TJ_Index, milestone - 1, 0);
  }
  SetRecordDataForDayStr(SavedKeys::AdPlayerRevenue, NumberText(total));
}

}  // namespace skip
