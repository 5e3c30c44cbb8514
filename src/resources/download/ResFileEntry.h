#pragma once

#include <optional>
#include <string>

#include "engine/files/Files.h"
#include "resources/download/ResourceLists.h"

namespace skip {

// Where the newest copy of a file is that the game can read now.
enum class ResState {
  Error = 0,
  UseLocal = 1,       // in the package
  UseDownloaded = 2,  // in the player's folder
  UseRemote = 3,      // only on the server
};

// One file that the server can change. `state` tells where it is read from,
// `needupdate` that the server has a newer one:
//
//                    up to date              needupdate
//   UseLocal         as the game came        the package's until the new one is here
//   UseDownloaded    brought by the server   the old one until the new one is here
//   UseRemote        -                       comes when it is needed
struct ResFileEntry {
  std::string group, name;  // "songs", "music/Tune.zip"
  std::string hash;         // of the newest one that is known of
  int size = 0;             // likewise; 0: not known
  ResState state = ResState::UseLocal;
  bool needupdate = false;

  ResFileEntry(std::string group, const ListedFile& line);
  ListedFile Line() const;
  std::string Path() const { return group + "/" + name; }  // in the cache and on the server

  std::optional<Bytes> Read();
  // Its copy is gone or damaged: the package's, if there is one, serves until it comes again.
  void Lost();
  // A file of the server has come into the player's folder.
  void Arrived(const Bytes& content);
};

// Below it lie all downloaded files, in the player's folder.
inline constexpr const char* kDownloads = "downloads/";

}  // namespace skip
