/*
 * Brings in the table of daily revenue milestones. The text kept in SecurePrefs is taken first, so
 * it holds before the network has answered, and a fetched one replaces it later if it can be read.
 */
#include "guests/adverts/RevenueTable.h"

#include <nlohmann/json.hpp>

#include "engine/core/Engine.h"
#include "engine/files/Settings.h"
#include "engine/net/Http.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"
#include "shell/prefs/SecurePrefs.h"

namespace skip {
namespace {

constexpr std::string_view kKey = "Adverts.RevenueTable";

// {"group": [5, 4, 3, 2, 1]}. Anything else changes nothing.
bool Take(const std::string& text) {
  std::map<std::string, std::vector<double>> table;
  try {
    nlohmann::json::parse(text).get_to(table);
  } catch (const nlohmann::json::exception& error) {
    GameLog::Debug("No table of revenues: {0}", error.what());
  }
  // A text that cannot be parsed and one with no groups both end here, with the table in use
  // untouched.
  if (table.empty()) return false;
  GameConst::AdLTV_OneDay_Top_Dic() = std::move(table);
  return true;
}

}  // namespace

void RevenueTable::Load() {
  if (const std::string last = SecurePrefs::GetString(kKey, ""); !last.empty()) Take(last);
  const Settings settings(*engine().files, {{"revenueTable", ""}});
  const std::string& address = settings.Text("revenueTable");
  if (address.empty()) return;
  engine().http->FetchText(address, [](const std::string& newest) {
    // Stored only once it was taken, so a broken answer does not displace the last good text.
    if (Take(newest)) SecurePrefs::SetString(kKey, newest);
  });
}

}  // namespace skip
