#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "resources/download/ResourceLists.h"

namespace skip {

class LocalVersion;

// What the server offers. Of its lists only those are fetched that are newer
// than the game's own: an unchanged server is asked one short question.
class RemoteVersion {
 public:
  int ver = 0;
  std::map<std::string, FileList> groups;  // of which a newer list has been read

  // Calls `onload` once, also where the server has nothing to say. Ask again only then.
  void BeginInit(const std::vector<std::string>& groupNames, const LocalVersion& local,
                 std::function<void()> onload);

 private:
  void FetchList(const std::string& group);

  std::function<void()> onload;
  int groupcount = 0;  // lists that are on their way
};

}  // namespace skip
