#pragma once

#include <map>
#include <string>
#include <string_view>

#include "shell/core/PlainSingleton.h"

namespace skip {

// Saved records by key, by key and target (a song, say), or by key and day. It
// remembers what it has once read, the default of a missing record too, so each
// record is asked for once a run. It also counts what adverts earn in a day.
class RecordStore : public PlainSingleton<RecordStore> {
 public:
  void InitRecordData();  // forgets what it remembers

  // A target below 1 means the key alone.
  int GetRecordDataInt(std::string_view key, int targetId, int fallback);
  void SetRecordDataInt(std::string_view key, int value, int targetId);
  float GetRecordDataFloat(std::string_view key, int targetId, float fallback);
  void SetRecordDataFloat(std::string_view key, float value, int targetId);
  std::string GetRecordDataStr(std::string_view key, int targetId, std::string_view fallback);
  void SetRecordDataStr(std::string_view key, const std::string& value, int targetId);

  // Of today; a new day begins without them.
  int GetRecordDataForDayInt(std::string_view key, int fallback);
  void SetRecordDataForDayInt(std::string_view key, int value);
  std::string GetRecordDataForDayStr(std::string_view key);
  void SetRecordDataForDayStr(std::string_view key, const std::string& value);

  // Sums, of money most of all, kept as text so that no digit is lost.
  double GetRevenue(std::string_view key);
  void SetRevenue(std::string_view key, double value);
  double GrowRevenue(std::string_view key, double by);  // the new sum
  double Total_Ads_Revenue();                           // since it was last reported
  void SetTotal_Ads_Revenue(double value);
  // Today's. Each new total reports at most one milestone of the player's group.
  double PlayerRevenue();
  void SetPlayerRevenue(double total);

 private:
  std::map<std::string, int> intCache;
  std::map<std::string, float> floatCache;
  std::map<std::string, std::string> textCache;
};

}  // namespace skip
