#pragma once

#include <map>
#include <optional>
#include <string>

#include "shell/core/PlainSingleton.h"

namespace skip {

// Who somebody is to others: a name, since when, and what they have reached, by name.
struct PlayerProfile {
  std::string nickName, createdData;
  std::map<std::string, int> scores;
};

// The profile that is looked at.
class PlayerProfileHolder : public PlainSingleton<PlayerProfileHolder> {
 public:
  const std::optional<PlayerProfile>& Data() const { return profile; }
  void OnPlayerData(PlayerProfile current) { profile = std::move(current); }
  void ClearAll() { profile.reset(); }

 private:
  std::optional<PlayerProfile> profile;
};

}  // namespace skip
