#include "shell/util/FileUtil.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/Authored.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"

namespace skip {

namespace fs = std::filesystem;

namespace {

bool IsWithin(const fs::path& inner, const fs::path& outer) {
  return std::mismatch(outer.begin(), outer.end(), inner.begin(), inner.end()).first == outer.end();
}

template <class Fits>
std::vector<std::string> Below(const std::string& folder, Fits fits, bool* complete = nullptr) {
  std::vector<std::string> found;
  std::error_code error;
  for (fs::recursive_directory_iterator at(folder, error), end; !error && at != end;
       at.increment(error))
    if (fits(*at)) found.push_back(at->path());
  if (error) Log::Error("Could not look through all of " + folder + ": " + error.message());
  if (complete) *complete = !error;
  std::ranges::sort(found);
  return found;
}

bool IsFile(const fs::directory_entry& entry) {
  std::error_code ignored;
  return entry.is_regular_file(ignored);
}

// A link itself. With a slash behind its name, what it leads to would be emptied.
fs::path Itself(const fs::path& folder) { return (folder / "").parent_path(); }

// Beside the target first: what was there stays until all the rest has come.
bool Replace(const fs::path& target, const fs::path& from) {
  const fs::path beside = target.string() + ".new~";
  std::error_code error, ignored;
  fs::remove_all(beside, ignored);
  bool complete = false;
  for (const fs::path file : Below(from, IsFile, &complete))
    complete = complete && FileUtil::SafeCopyFile(file, beside / file.filename());
  if (complete) fs::remove_all(target, error);
  if (complete && fs::exists(beside, ignored)) fs::rename(beside, target, error);
  if (error) Log::Error("Could not replace " + target.string() + ": " + error.message());
  fs::remove_all(beside, ignored);
  return complete && !error;
}

}  // namespace

std::vector<std::string> FileUtil::GetSpecifyFilesInFolder(
    const std::string& path, const std::vector<std::string>& extensions, bool exclude) {
  return Below(path, [&](const fs::directory_entry& entry) {
    const std::string ending = LowerCase(entry.path().extension().string());
    const bool listed = std::ranges::find(extensions, ending) != extensions.end();
    return IsFile(entry) && (extensions.empty() || listed != exclude);
  });
}

std::vector<std::string> FileUtil::GetFilesLike(const std::string& path,
                                                const std::string& pattern) {
  return Below(path, [&](const fs::directory_entry& entry) {
    return IsFile(entry) && fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0;
  });
}

std::vector<std::string> FileUtil::GetAllDirsInFolder(const std::string& path) {
  return Below(path, [](const fs::directory_entry& entry) {
    std::error_code ignored;
    return entry.is_directory(ignored);
  });
}

std::optional<std::string> FileUtil::SafeReadAllText(const std::string& path) {
  const auto content = Files::ReadPath(path);
  return content ? std::optional<std::string>({content->begin(), content->end()}) : std::nullopt;
}

bool FileUtil::SafeCopyFile(const std::string& from, const std::string& to) {
  std::error_code error;
  if (!fs::is_regular_file(from, error)) return false;
  // As a file of its own, which takes the place of one that cannot be written.
  const auto content = SafeReadAllText(from);
  if (content && Files::WritePath(to, *content)) return true;
  Log::Error("Could not copy " + from + " to " + to);
  return false;
}

bool FileUtil::SafeClearDir(const std::string& folder) {
  if (folder.empty()) return true;
  std::error_code error;
  fs::remove_all(Itself(folder), error);
  if (!error) fs::create_directories(folder, error);
  if (error) Log::Error("Could not empty " + folder + ": " + error.message());
  return !error;
}

bool FileUtil::SafeCopyPath(const std::string& source, const std::string& target) {
  std::error_code error;
  if (!fs::is_directory(source, error)) {
    Log::Error("There is no folder " + source + " to copy");
    return false;
  }
  const fs::path from = fs::weakly_canonical(source, error),
                 to = fs::weakly_canonical(target, error);
  if (from.empty() || IsWithin(from, to) || IsWithin(to, from)) {
    Log::Error("Will not copy " + source + " to " + target + ": one lies within the other");
    return false;
  }
  return Replace(Itself(target), from);
}

std::string AppUtil::RemoveExtension(const std::string& path) {
  const std::size_t name = path.rfind('/') + 1, point = path.rfind('.');
  return point == path.npos || point <= name ? path : path.substr(0, point);
}
std::string AppUtil::AddExtension(const std::string& path, const std::string& extension) {
  return RemoveExtension(path) + "." + extension;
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
