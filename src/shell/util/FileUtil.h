#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

// What the game does with files beyond reading and writing them (Files.h):
// whole folders at once. Failures are logged and answered with false or nothing.
class FileUtil {
 public:
  // Every file below a folder, or only those with one of these endings (".mp3",
  // in small letters; the files may have any), or all others.
  static std::vector<std::string> GetSpecifyFilesInFolder(
      const std::string& path, const std::vector<std::string>& extensions = {},
      bool exclude = false);
  // Those whose name fits a pattern, such as "Tune*.txt".
  static std::vector<std::string> GetFilesLike(const std::string& path, const std::string& pattern);
  static std::vector<std::string> GetAllDirsInFolder(const std::string& path);  // at any depth
  static bool SafeCopyFile(const std::string& from, const std::string& to);
  // All files of a folder and of those below it, side by side in the target,
  // which is emptied first. Refused when one folder lies within the other.
  static bool SafeCopyPath(const std::string& source, const std::string& target);
};

class AppUtil {
 public:
  static std::string RemoveExtension(const std::string& path);
  static std::string AddExtension(const std::string& path, const std::string& extension);
  // "#f80", "ff8800" or "#ff8800aa"; anything else is transparent black.
  static Color HexToColor(std::string hex);
};

}  // namespace skip
