#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

namespace skip::check {

// The authored files, and what has been found wrong with them.
class Content {
 public:
  explicit Content(std::filesystem::path folder);

  std::string Text(const std::string& name) const;  // empty when there is no such file
  bool Exists(const std::string& name) const;
  std::vector<std::filesystem::path> Files(const std::string& subfolder,
                                           const std::string& ending) const;
  // The folder that says what a file is, such as "materials", here or in its place.
  std::string KindOf(const std::filesystem::path& file) const;

  // Names of what other kinds of content make, in small letters.
  bool HasSprite(const std::string& name) const { return Has(sprites, name); }
  bool HasSong(const std::string& name) const { return Has(songs, name); }

  void Fault(const std::string& name, int line, const std::string& reason);
  int FaultCount() const { return faults; }

 private:
  static bool Has(const std::set<std::string>& names, std::string name);
  std::set<std::string> Names(const std::string& subfolder, const std::string& ending) const;
  std::filesystem::path folder;
  std::set<std::string> sprites, songs;
  int faults = 0;
};

}  // namespace skip::check
