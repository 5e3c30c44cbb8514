#pragma once

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "shell/core/ComponentSingleton.h"

namespace skip {

// A service from which the makers can turn a few screws in games that are out
// there. This one has none: it answers at once that there is nothing.
class RemoteSettingsService {
 public:
  using Values = std::map<std::string, std::string>;
  virtual ~RemoteSettingsService() = default;
  // One answer, from any thread.
  virtual void Fetch(std::function<void(std::optional<Values>)> done) { done({}); }
};

// Asks for the remote settings once a start. What comes is saved and holds
// until something else comes; gameState() gives the values out, or their defaults.
class RemoteConfig : public ComponentSingleton<RemoteConfig> {
 public:
  void LoadRemoteConfig();
  // Two whole numbers kept as one text, "6|2". What is none, or not set, is two zeros.
  static std::array<float, 2> GetFloatArray(std::string_view name);

 private:
  static void MergeAllKeys(const RemoteSettingsService::Values& values);
};

}  // namespace skip
