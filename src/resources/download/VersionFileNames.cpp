/*
 * Decides whether one dotted version is older than another, by number and not by text.
 */
#include "resources/download/VersionFileNames.h"

#include <array>

#include "engine/core/Text.h"
#include "shell/core/GameLog.h"
#include "shell/util/Numbers.h"

namespace skip::VersionFileNames {

bool CheckIsNewVersion(const std::string& sourceVersion, const std::string& targetVersion) {
  std::array<std::array<int, 3>, 2> versions{};
  const std::array texts{Split(sourceVersion, "."), Split(targetVersion, ".")};
  for (std::size_t i = 0; i < versions.size(); ++i) {
    if (texts[i].size() < versions[i].size()) return false;
    for (std::size_t part = 0; part < versions[i].size(); ++part) {
      const auto number = ParseInt(texts[i][part]);
      if (!number) {
        GameLog::Error("{0} and {1} cannot be compared", sourceVersion, targetVersion);
        return false;
      }
      versions[i][part] = *number;
    }
  }
  // Arrays compare from the first part on: between 1.4.0 and 1.10.0 the 4 < 10 decides, where
  // texts would put 1.10.0 first. Equal versions give false.
  return versions[0] < versions[1];
}

}  // namespace skip::VersionFileNames
