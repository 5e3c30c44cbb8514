#include "shell/util/FileUtil.h"

#include <algorithm>
#include <cctype>
#include <filesystem>

#include "engine/core/Log.h"

namespace skip {

namespace fs = std::filesystem;

namespace {

std::string Ending(const fs::path& file) {
  std::string ending = file.extension();
  for (char& letter : ending)
    letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  return ending;
}

bool IsWithin(const fs::path& inner, const fs::path& outer) {
  const auto [at, rest] = std::mismatch(outer.begin(), outer.end(), inner.begin(), inner.end());
  static_cast<void>(rest);
  return at == outer.end();
}

}  // namespace

std::vector<std::string> FileUtil::GetSpecifyFilesInFolder(
    const std::string& path, const std::vector<std::string>& extensions, bool exclude) {
  std::vector<std::string> files;
  std::error_code error;
  for (fs::recursive_directory_iterator at(path, error), end; !error && at != end;
       at.increment(error)) {
    const bool listed =
        std::find(extensions.begin(), extensions.end(), Ending(at->path())) != extensions.end();
    if (at->is_regular_file(error) && (extensions.empty() || listed != exclude))
      files.push_back(at->path());
  }
  std::sort(files.begin(), files.end());
  return files;
}

bool FileUtil::SafeCopyFile(const std::string& from, const std::string& to) {
  std::error_code error;
  if (!fs::is_regular_file(from, error)) return false;
  fs::create_directories(fs::path(to).parent_path(), error);
  fs::copy_file(from, to, fs::copy_options::overwrite_existing, error);
  if (error) Log::Error("Could not copy " + from + " to " + to + ": " + error.message());
  return !error;
}

bool FileUtil::SafeCopyPath(const std::string& source, const std::string& target) {
  std::error_code error;
  const fs::path from = fs::weakly_canonical(source, error),
                 to = fs::weakly_canonical(target, error);
  if (from.empty() || IsWithin(from, to) || IsWithin(to, from)) {
    Log::Error("Will not copy " + source + " to " + target + ": one lies within the other");
    return false;
  }
  fs::remove_all(to, error);
  bool complete = true;
  for (const fs::path file : GetSpecifyFilesInFolder(from))
    complete &= SafeCopyFile(file, to / file.filename());
  return complete;
}

std::string AppUtil::RemoveExtension(const std::string& path) {
  const std::size_t point = path.rfind('.');
  return point == path.npos || point == 0 ? path : path.substr(0, point);
}
std::string AppUtil::AddExtension(const std::string& path, const std::string& extension) {
  return RemoveExtension(path) + "." + extension;
}

Color AppUtil::HexToColor(std::string hex) {
  if (hex.starts_with('#')) hex.erase(0, 1);
  if (hex.size() < 3 || hex.size() == 5 || hex.size() > 8 ||
      hex.find_first_not_of("0123456789abcdefABCDEF") != hex.npos)
    return {0, 0, 0, 0};
  if (hex.size() != 6 && hex.size() != 8) {  // one digit for each part, meant twice
    std::string twice;
    for (const char digit : hex) twice.append(2, digit);
    hex = twice;
  }
  const auto part = [&](std::size_t at) {
    return at + 2 <= hex.size() ? std::stoi(hex.substr(at, 2), nullptr, 16) / 255.0f : 1.0f;
  };
  return {part(0), part(2), part(4), hex.size() == 8 ? part(6) : 1.0f};
}

}  // namespace skip
