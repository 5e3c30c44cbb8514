#pragma once

#include <string>
#include <string_view>

namespace skip::VersionFileNames {

// In the server's "base" group: the newest version of the game, as "1.4.0".
inline constexpr std::string_view AppVersionFileName = "app_version.bytes";

// By the first three numbers; false when one of them has fewer.
bool CheckIsNewVersion(const std::string& sourceVersion, const std::string& targetVersion);

}  // namespace skip::VersionFileNames
