/*
 * Keeps the advert counts of the shop's products and saves them as one JSON text. ReadData has to
 * run first: it loads the saved list, matches it with the products and prices that FirstRecords
 * builds, and writes the result back. After that the other methods look products up by id in
 * shopAdDatas, and AddAdTimes saves each change at once.
 */
#include "data/account/ShopAdRecords.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "data/tables/ShopTables.h"
#include "shell/core/GameLog.h"
#include "shell/prefs/SecurePrefs.h"

namespace skip {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(ShopAdRecord, productId, shoptype, playerAdTimes, NeedAdTimes)

namespace {

constexpr const char* kKey = "ShopAdRecords";

std::vector<ShopAdRecord> FirstRecords() {
  std::vector<ShopAdRecord> records{{"evening_pass_1", 3, 0, 1}, {"evening_pass_2", 3, 0, 2},
                                    {"evening_pass_3", 3, 0, 4}, {"lake_favour_1", 4, 0, 1},
                                    {"lake_favour_2", 4, 0, 2},  {"lake_favour_3", 4, 0, 4}};
  // Products of the purchase table join the six fixed ones here; for them pauses is the number of
  // adverts needed.
  for (const auto& pack : InPurchaseTable::Instance().GetAllItem())
    records.push_back({pack->productID, static_cast<int>(pack->dataType), 0, pack->pauses});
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
      // Parsing and conversion finish before the assignment, so a broken text leaves the list as
      // it was and the loop below fills in what is missing.
      shopAdDatas = nlohmann::json::parse(saved).get<std::vector<ShopAdRecord>>();
    }
  } catch (const nlohmann::json::exception& error) {
    GameLog::Error("The advert counters start again: {0}", error.what());
  }
  // Of a saved one the count alone is the player's: prices change, and new things come.
  for (const ShopAdRecord& first : FirstRecords()) {
    const auto saved = Find(shopAdDatas, first.productId);
    if (saved == shopAdDatas.end()) {
      // Adding may move the whole vector and make the iterator stale, hence the continue.
      shopAdDatas.push_back(first);
      continue;
    }
    saved->NeedAdTimes = first.NeedAdTimes;
    // Keeps the count below the price, so that one more advert is still needed. If 3 of 4 were
    // watched and the price falls to 2, the count becomes 1.
    saved->playerAdTimes = std::min(saved->playerAdTimes, first.NeedAdTimes - 1);
  }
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
  // With 4 needed the count goes 1, 2, 3; the fourth call finds 3 + 1 >= 4, stores 0 and returns
  // true.
  const bool complete = record->playerAdTimes + 1 >= record->NeedAdTimes;
  record->playerAdTimes = complete ? 0 : record->playerAdTimes + 1;
  RecordData();
  return complete;
}

}  // namespace skip
