#pragma once

#include <map>
#include <optional>
#include <string>

#include "shell/core/PlainSingleton.h"

namespace skip {

// Who somebody is to others: a name and what they have reached, by name. The ids,
// times and the saved game are for a service that knows the player; there is none yet.
struct PlayerProfile {
  std::string authId, gpId, fbId;
  std::string nickName;
  std::map<std::string, int> scores, ranks;
  std::string createdData, lastLoginData, gameData, profileKey;
};

// The profile of whoever plays now.
class PlayerProfileHolder : public PlainSingleton<PlayerProfileHolder> {
 public:
  const std::optional<PlayerProfile>& Data() const { return profile; }
  void OnPlayerData(PlayerProfile current) { profile = std::move(current); }
  void ClearAll() { profile.reset(); }

 private:
  std::optional<PlayerProfile> profile;
};

}  // namespace skip
