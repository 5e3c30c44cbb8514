#include <nlohmann/json.hpp>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/host/DriveProbe.h"
#include "shell/prefs/SecurePrefs.h"

namespace skip {
namespace {

// The player's purse and progress as a script sees them, and the saved values it may set.
class AccountProbe : public DriveProbe {
  void Describe(nlohmann::json& state) const override {
    if (!gameState().mAccount) return;
    const PlayerAccount& account = *gameState().mAccount;
    state["account"] = {{"gems", account.Gem.Get()},
                        {"level", account.Level.Get()},
                        {"stars", account.NewStar.Get()},
                        {"pebble", account.SelectedWeaponId.Get()}};
  }
  bool SetSaved(const std::string& name, const std::string& value) override {
    SecurePrefs::SetString(name, value);
    return true;
  }
};

const AccountProbe probe;

}  // namespace
}  // namespace skip
