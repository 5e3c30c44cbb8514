#include "data/account/ShopAdRecords.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "shell/core/GameLog.h"
#include "shell/prefs/SecurePrefs.h"

namespace skip {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(ShopAdRecord, productId, shoptype, playerAdTimes, NeedAdTimes)

namespace {

constexpr const char* kKey = "ShopAdRecords";

const std::vector<ShopAdRecord>& FirstRecords() {
  static const std::vector<ShopAdRecord> records{
      {"evening_pass_1", 3, 0, 1}, {"evening_pass_2", 3, 0, 2}, {"evening_pass_3", 3, 0, 4},
      {"lake_favour_1", 4, 0, 1},  {"lake_favour_2", 4, 0, 2},  {"lake_favour_3", 4, 0, 4},
      {"gems_small", 5, 0, 6},     {"gems_middle", 5, 0, 16},   {"gems_large", 5, 0, 36}};
  return records;
}

template <class Records>
auto Find(Records& records, std::string_view productId) {
  return std::find_if(records.begin(), records.end(),
                      [&](const ShopAdRecord& record) { return record.productId == productId; });
}

}  // namespace

void ShopAdRecords::ReadData() {
  const std::string saved = SecurePrefs::GetString(kKey, "");
  try {
    if (!saved.empty()) {
      shopAdDatas = nlohmann::json::parse(saved).get<std::vector<ShopAdRecord>>();
    }
  } catch (const nlohmann::json::exception& error) {
    GameLog::Error("The advert counters start again: {0}", error.what());
  }
  // Also those that have come since the list was saved.
  for (const ShopAdRecord& first : FirstRecords())
    if (Find(shopAdDatas, first.productId) == shopAdDatas.end()) shopAdDatas.push_back(first);
  RecordData();
}

void ShopAdRecords::RecordData() const {
  SecurePrefs::SetString(kKey, nlohmann::json(shopAdDatas).dump());
}

std::string ShopAdRecords::GetAdTimes(std::string_view productId) const {
  const auto record = Find(shopAdDatas, productId);
  if (record == shopAdDatas.end()) return "";
  if (record->NeedAdTimes == 1) return "1";
  return FormatText("{0}/{1}", record->playerAdTimes, record->NeedAdTimes);
}

int ShopAdRecords::TimesNeeded(std::string_view productId) const {
  const auto record = Find(shopAdDatas, productId);
  return record == shopAdDatas.end() ? 0 : record->NeedAdTimes;
}

bool ShopAdRecords::AddAdTimes(std::string_view productId) {
  const auto record = Find(shopAdDatas, productId);
  if (record == shopAdDatas.end()) return false;
  const bool complete = record->playerAdTimes + 1 >= record->NeedAdTimes;
  record->playerAdTimes = complete ? 0 : record->playerAdTimes + 1;
  RecordData();
  return complete;
}

}  // namespace skip
