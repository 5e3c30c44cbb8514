/*
 * Declares the defaults of the game's entries and hands them, with the engine's files, to the
 * general Settings class. The engine owns the resulting object, and callers get it through
 * gameSettings() as a const Settings, so they can read but not change it.
 */
#include "shell/GameSettings.h"

#include "engine/core/Engine.h"

namespace skip {
namespace {

// Adds no members; it exists as a type of its own because Own finds its object by type.
struct GameSettings : Settings {
  // Dereferences engine().files, so the files must be in place before gameSettings() is first
  // called.
  GameSettings()
      : Settings(*engine().files, {
                                      {SettingNames::Developer, false},
                                      {SettingNames::DeveloperCode, ""},
                                      {SettingNames::CipherKey, kFirstCipherKey},
                                      {SettingNames::CipherIv, kFirstCipherIv},
                                      {SettingNames::ResourceServer, ""},
                                      {SettingNames::CountryService, ""},
                                      {SettingNames::StorePage, ""},
                                      {SettingNames::PrivacyPolicy, ""},
                                      {SettingNames::TermsOfService, ""},
                                      {SettingNames::AboutPage, ""},
                                      {SettingNames::InstallChannel, "direct"},
                                      {SettingNames::Features, ""},
                                      {SettingNames::HouseCards, true},
                                  }) {}
};

}  // namespace

const Settings& gameSettings() { return engine().Own<GameSettings>(); }

}  // namespace skip
