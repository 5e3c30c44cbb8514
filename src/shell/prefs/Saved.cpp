#include "shell/prefs/Saved.h"

#include <set>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace skip {
namespace {

struct BrokenDates {
  std::set<std::string, std::less<>> reported;
};

DateTime ReadDate(std::string_view key, DateTime fallback) {
  const std::string text = SecurePrefs::GetString(key, "");
  if (text.empty()) return fallback;
  // A date ahead of the calendar was written while the clock was wrong. Taken
  // seriously, it would keep every new day away until then. Time zones may
  // bring it a good day ahead.
  if (const auto date = ParseDate(text); date && *date < Now() + std::chrono::days(2)) return *date;
  if (engine().Own<BrokenDates>().reported.emplace(key).second)
    Log::Error("The saved date of " + std::string(key) + " cannot be; its default counts.");
  return fallback;
}

}  // namespace

DateTime SavedForm<DateTime>::Read(std::string_view key, DateTime fallback) {
  return ReadDate(key, fallback);
}
void SavedForm<DateTime>::Write(std::string_view key, DateTime value) {
  SecurePrefs::SetString(key, DateTimeText(value));
}

DateTime DayForm::Read(std::string_view key, DateTime fallback) { return ReadDate(key, fallback); }
void DayForm::Write(std::string_view key, DateTime value) {
  SecurePrefs::SetString(key, ShortDateText(value));
}

}  // namespace skip
