#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

// What the game does with files beyond reading and writing them (Files.h): whole folders at
// once. What fails is logged, and answered with false or with what was found until then.
class FileUtil {
 public:
  // Every file below a folder, or only those with one of these endings (".mp3", in small
  // letters; the files may have any), or all others.
  static std::vector<std::string> GetSpecifyFilesInFolder(
      const std::string& path, const std::vector<std::string>& extensions = {},
      bool exclude = false);
  // Those whose name fits a pattern, such as "Tune*.txt".
  static std::vector<std::string> GetFilesLike(const std::string& path, const std::string& pattern);
  static std::vector<std::string> GetAllDirsInFolder(const std::string& path);  // at any depth

  static std::optional<std::string> SafeReadAllText(const std::string& path);
  static bool SafeCopyFile(const std::string& from, const std::string& to);
  // Leaves an empty folder, whatever was there.
  static bool SafeClearDir(const std::string& folder);
  // All files of a folder and of those below it, side by side in the target. They take the place
  // of what was there, all or none. Refused when one folder lies within the other.
  static bool SafeCopyPath(const std::string& source, const std::string& target);
};

class AppUtil {
 public:
  // "#f80", "ff8800" or "#ff8800aa"; anything else is transparent black.
  static Color HexToColor(std::string hex);
  // "deep.water/song.mp3" without ".mp3"; hidden files keep their point.
  static std::string RemoveExtension(const std::string& path);
  static std::string AddExtension(const std::string& path, const std::string& extension);
};

}  // namespace skip
