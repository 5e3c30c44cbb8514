#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace skip {

using Bytes = std::vector<std::uint8_t>;

// The player's own folder: downloads, made charts, settings. Names are relative
// to it, and one that Join refuses reads as missing. What is written there can
// be read by its owner only. Without a folder nothing is kept.
class Files {
 public:
  explicit Files(std::string folder) : folder(std::move(folder)) {}
  const std::string& Folder() const { return folder; }

  // The only way from a name that came from outside to a path: refuses what is
  // empty, absolute, holds "." or ".." as a part, or control characters.
  static std::optional<std::string> Join(std::string_view base, std::string_view name);

  std::optional<Bytes> Read(std::string_view name) const;
  std::optional<std::string> ReadText(std::string_view name) const;
  // Beside the target first, then in its place: a crash leaves the old or the new file.
  bool Write(std::string_view name, std::string_view content);
  bool Exists(std::string_view name) const;
  // A folder with all that is in it; links are not followed. True when nothing is left.
  bool Remove(std::string_view name);
  // Names in a subfolder ("": the folder itself), sorted.
  std::vector<std::string> List(std::string_view subfolder) const;

  // The same for paths that the game itself has made. Only regular files are read.
  static std::optional<Bytes> ReadPath(const std::string& path);
  static bool WritePath(const std::string& path, std::string_view content);

 private:
  std::string folder;
};

// A file as it lies on the disk, without a copy of it; empty when there is none.
class FileView {
 public:
  explicit FileView(const std::string& path);
  ~FileView();
  FileView(const FileView&) = delete;
  FileView& operator=(const FileView&) = delete;
  std::span<const std::uint8_t> Content() const { return {start, size}; }

 private:
  const std::uint8_t* start = nullptr;
  std::size_t size = 0;
};

// Whether a name lies in a folder, "harbour/Canal" in "harbour".
inline bool IsInFolder(std::string_view name, std::string_view folder) {
  return name.starts_with(folder) && name.substr(folder.size()).starts_with('/');
}
// Takes out of a map by name what lies there.
template <class Map>
void ForgetFolder(Map& map, std::string_view folder) {
  std::erase_if(map, [folder](const auto& entry) { return IsInFolder(entry.first, folder); });
}

// What the content build has made. Names are folder and name without an
// ending: "templates/ui/PauseWnd", "charts/FirstLight"; with its ending a name
// finds exactly that file. The list of files is read once.
class Package {
 public:
  explicit Package(std::string folder);
  std::optional<std::string> Text(std::string_view name) const;
  std::optional<Bytes> Data(std::string_view name) const;
  bool Exists(std::string_view name) const;
  bool HasFolder(const std::string& name) const;
  // Full path of a resource, for readers that open files themselves; empty when missing.
  std::string Path(std::string_view name) const;
  // Names of the files in a subfolder, without endings, sorted.
  std::vector<std::string> List(std::string_view subfolder) const;

 private:
  std::string folder;
  std::map<std::string, std::string, std::less<>> paths;  // below the folder, by name
};

}  // namespace skip
