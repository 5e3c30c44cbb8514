#pragma once

#include <map>
#include <string>
#include <vector>

#include "resources/download/ResFileEntry.h"

namespace skip {

class RemoteVersion;

// The files of one group, as the game knows them.
struct ResGroupList {
  int listverid = 0;  // the version that the list is from
  std::map<std::string, ResFileEntry> listfiles;
};

// What the game has: the files that came with it, and those that the server has
// brought since. It is noted in the player's folder, so that the next start
// knows which copy of a file is the newest.
class LocalVersion {
 public:
  std::map<std::string, ResGroupList> groups;

  // Reads the package's lists, then the player's over them.
  void BeginInit(const std::vector<std::string>& groupNames);
  // Marks what the server has new. Returns the number of files.
  int Merge(const RemoteVersion& remote);
  void SaveGroup(const std::string& group) const;
  // The files below a folder of a group, "base/tables".
  std::vector<const ResFileEntry*> GetResInfoList(const std::string& path) const;
};

}  // namespace skip
