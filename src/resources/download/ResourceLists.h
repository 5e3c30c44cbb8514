#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// How the game and its server tell each other which files there are. The same
// two kinds of text exist three times: in the package, on the server, and in
// the player's folder, where the game notes what it has.
//
//   version_1.txt      ver:7                     the number grows with every change
//                      songs|a9fK…=|2            a group, the hash of its list, its files
//   songs.txt          ver:7 files:2
//                      charts/Tune.txt|Zk3x…=|2115
//                      music/Tune.zip|0Qw1…=|4113920|2
//
// A file has its hash (SHA-1 in Base64), its size in bytes and, in the player's
// folder, where it is now.

namespace skip {

struct ListedGroup {
  std::string name, hash;
  int count = 0;
};

struct VersionList {
  int ver = 0;
  std::vector<ListedGroup> groups;

  static std::optional<VersionList> Read(std::string_view text);  // none: this is something else
  std::string Write() const;
};

struct ListedFile {
  std::string name, hash;
  int size = 0;
  int code = 1;  // of its place, see ResFileEntry
};

struct FileList {
  int ver = 0;
  std::vector<ListedFile> files;

  // None when this is something else, or when a part is missing. A file whose
  // name would lead out of its folder is left out.
  static std::optional<FileList> Read(std::string_view text);
  std::string Write() const;
};

// Behind the names of the version file and of the groups.
inline constexpr const char* kListEnding = ".txt";

// The game takes no larger file from a server.
inline constexpr std::size_t kLargestFile = 64u << 20;

}  // namespace skip
