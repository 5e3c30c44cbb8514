#include "shell/util/FileUtil.h"

#include <filesystem>

#include "engine/core/Authored.h"
#include "engine/core/Log.h"

namespace skip {

namespace fs = std::filesystem;

bool FileUtil::SafeCopyFile(const std::string& from, const std::string& to) {
  std::error_code error;
  if (!fs::is_regular_file(from, error)) return false;
  fs::create_directories(fs::path(to).parent_path(), error);
  fs::copy_file(from, to, fs::copy_options::overwrite_existing, error);
  if (error) Log::Error("Could not copy " + from + " to " + to + ": " + error.message());
  return !error;
}

Color AppUtil::HexToColor(std::string hex) {
  if (hex.starts_with('#')) hex.erase(0, 1);
  if (hex.size() < 5) {  // one digit for each part, meant twice
    std::string twice;
    for (const char digit : hex) twice.append(2, digit);
    hex = twice;
  }
  Color color{0, 0, 0, 0};
  ParseColor(hex, color);
  return color;
}

}  // namespace skip
