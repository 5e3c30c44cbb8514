#pragma once

#include <string>

namespace skip {

// Where a second game on the player's folder keeps what it makes, so that it leaves all of the
// first one as it is. It lies in that folder, begins with the settings and downloads in it, and
// goes with its game.
class SpareFolder {
 public:
  explicit SpareFolder(const std::string& shared);
  ~SpareFolder();
  SpareFolder(const SpareFolder&) = delete;
  SpareFolder& operator=(const SpareFolder&) = delete;
  const std::string& Path() const { return path; }  // empty where nothing can be written

  // What killed games have left there. Each game does it when it starts.
  static void ClearAway(const std::string& shared);

 private:
  std::string path;
  int lock = -1;  // tells that its game runs
};

}  // namespace skip
