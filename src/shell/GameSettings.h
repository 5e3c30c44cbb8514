#pragma once

#include "engine/files/Settings.h"

namespace skip {

// The game's own entries in settings.json. Empty addresses mean: none, the game
// stays with what it has brought along.
namespace SettingNames {
inline constexpr const char* Developer = "developer";          // flag: developer panels open
inline constexpr const char* DeveloperCode = "developerCode";  // opens their second part
inline constexpr const char* CipherKey = "cipherKey";          // 32 bytes, for the saved values
inline constexpr const char* CipherIv = "cipherIv";            // 16 bytes in Base64
inline constexpr const char* ResourceServer = "resourceServer";
inline constexpr const char* CountryService = "countryService";
inline constexpr const char* StorePage = "storePage";
inline constexpr const char* PrivacyPolicy = "privacyPolicy";
inline constexpr const char* TermsOfService = "termsOfService";
inline constexpr const char* AboutPage = "aboutPage";
inline constexpr const char* InstallChannel = "installChannel";  // who hands out this copy
inline constexpr const char* Features = "features";      // guests that are on: "cards endless"
inline constexpr const char* HouseCards = "houseCards";  // flag: quiet pauses that earn a reward
}  // namespace SettingNames

inline constexpr const char* kFirstCipherKey = "a-pebble-skips-across-the-lake-.";
inline constexpr const char* kFirstCipherIv = "c3RpbGwtd2F0ZXItMTAwNw==";

// settings.json as it stood when the game started.
const Settings& gameSettings();

}  // namespace skip
