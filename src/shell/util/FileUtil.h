#pragma once

#include <string>

#include "engine/core/Math.h"

namespace skip {

// What the game does with files beyond reading and writing them (Files.h).
class FileUtil {
 public:
  // False, and a line in the log, where it fails.
  static bool SafeCopyFile(const std::string& from, const std::string& to);
};

class AppUtil {
 public:
  // "#f80", "ff8800" or "#ff8800aa"; anything else is transparent black.
  static Color HexToColor(std::string hex);
};

}  // namespace skip
