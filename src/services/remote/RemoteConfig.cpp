/*
 * Fetches settings from outside and stores the known ones under a shared key prefix.
 * LoadRemoteConfig asks the service and posts a real answer to the engine, where MergeAllKeys
 * sorts each value by its kind and saves it. GetFloatArray later reads a pair back from the same
 * saved texts, whether or not a fetch took place in this run.
 */
#include "services/remote/RemoteConfig.h"

#include "engine/core/Log.h"
#include "shell/FixedKeys.h"
#include "shell/core/Door.h"
#include "shell/core/GameLog.h"
#include "shell/prefs/SecurePrefs.h"
#include "shell/util/Numbers.h"

namespace skip {

static const Registered<RemoteConfig> registered{"RemoteConfig"};

namespace {

enum class Kind { Number, Text };
// A name must stand here to be accepted, and its kind decides whether it is saved as an int or a
// string; readers have to use the matching getter.
const std::map<std::string, Kind> kKnown{
    {"Ad_Show_PlayTime", Kind::Number},
    {"Ad_Show_PlayCount", Kind::Number},
    {"Ad_Show_SwitchTab", Kind::Number},
    {"Ad_Show_BackMain", Kind::Number},
    {"Ad_Show_FirstAdiCount", Kind::Number},
    {"Xmas_Triple_Snowflake", Kind::Number},
    {"Xmas_Over_Time", Kind::Text},
    {"BannerAdShow", Kind::Number},
    {"Revive_Text", Kind::Text},
};

}  // namespace

void RemoteConfig::LoadRemoteConfig() {
  Guarded("remote settings", [] {
    Door<RemoteSettingsService>::Open().Fetch(
        [](std::optional<RemoteSettingsService::Values> values) {
          // The answer may come on another thread, so the merge is posted. No answer leaves the
          // saved values untouched.
          if (values) engine().Post([values = *std::move(values)] { MergeAllKeys(values); });
        });
  });
}

std::array<float, 2> RemoteConfig::GetFloatArray(std::string_view name) {
  constexpr char kDivider = '|';
  const std::string text = SecurePrefs::GetString(std::string(SavedKeys::Remote).append(name), "");
  const std::size_t divider = text.find(kDivider);
  if (divider == text.npos) return {};
  // In "6|2" there is no second divider, so end is npos and the length below reaches to the end of
  // the text. "6|2|9" also gives 6 and 2.
  const std::size_t end = text.find(kDivider, divider + 1);
  const auto first = ParseInt(text.substr(0, divider));
  const auto second = ParseInt(text.substr(divider + 1, end - divider - 1));
  if (!first || !second) return {};
  return {static_cast<float>(*first), static_cast<float>(*second)};
}

void RemoteConfig::MergeAllKeys(const RemoteSettingsService::Values& values) {
  // Settings absent from the answer, and numbers that do not parse, keep what was saved before.
  for (const auto& [name, value] : values) {
    const auto known = kKnown.find(name);
    const std::string key = std::string(SavedKeys::Remote) + name;
    if (known == kKnown.end())
      GameLog::Info("There is no remote setting {0}", name);
    else if (known->second == Kind::Text)
      SecurePrefs::SetString(key, value);
    else if (const auto number = ParseInt(value))
      SecurePrefs::SetInt(key, *number);
    else
      GameLog::Info("The remote setting {0} is no number", name);
  }
  SecurePrefs::Save();
}

}  // namespace skip
