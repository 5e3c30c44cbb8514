// Writes the lists that tell which files there are, for the package and for a
// server. Usage:
//
//   filelists TO VERSION GROUP=FOLDER[:PART]…
//
// A group holds all files below its folder, or those of some parts of it. They
// are named from the folder on. The version must grow with every change, or
// the games that are out there will not look. README.md tells how to run a server.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <stdexcept>

#include "engine/files/Files.h"
#include "resources/download/ResourceLists.h"
#include "shell/GameConst.h"
#include "shell/prefs/Cipher.h"
#include "shell/util/Numbers.h"

namespace {

namespace fs = std::filesystem;
using namespace skip;

// One that leads back to where it lies has no end.
void RefuseCircle(const fs::path& link) {
  for (fs::path above = link; above != above.root_path();) {
    above = above.parent_path();
    if (fs::equivalent(above, link))
      throw std::runtime_error(link.string() + " leads back to a folder that it lies in");
  }
}

// Games would miss this file, or the whole list.
void RefuseName(const ListedFile& file, const std::string& path) {
  const auto read = FileList::Read(FileList{1, {file}}.Write());
  if (!read || read->files.size() != 1 || read->files[0].name != file.name)
    throw std::runtime_error(path + ": no list can hold this name");
}

// Also what lies behind links, as web servers do. Whatever games would not get ends it.
void Collect(const fs::path& folder, const fs::path& part, FileList& list) {
  for (const auto& file : fs::directory_iterator(folder / part)) {
    const std::string path = file.path(), name = file.path().lexically_relative(folder);
    if (file.is_directory()) {
      if (file.is_symlink()) RefuseCircle(path);
      Collect(folder, name, list);
      continue;
    }
    if (file.file_size() > kLargestFile)
      throw std::runtime_error(path + " is larger than the 64 MB that games take");
    const Bytes content = Files::ReadPath(path).value_or(Bytes());
    if (content.empty()) throw std::runtime_error(path + " is empty or cannot be read");
    const std::string_view text(reinterpret_cast<const char*>(content.data()), content.size());
    list.files.push_back({name, FileHash(text), static_cast<int>(content.size())});
    RefuseName(list.files.back(), path);
  }
}

// An unchanged list keeps its date, so that nothing is built anew because of it.
void Write(const fs::path& to, const std::string& name, const std::string& text) {
  const std::string path = to / (name + kListEnding);
  const auto before = Files::ReadPath(path);
  if (before && std::equal(before->begin(), before->end(), text.begin(), text.end())) return;
  // Whoever may play the game may read it.
  fs::create_directories(to);
  if (!(std::ofstream(path) << text).flush()) throw std::runtime_error(path + " cannot be written");
}

void WriteLists(const fs::path& to, int version, const std::vector<std::string>& parts) {
  std::map<std::string, FileList> groups;
  for (const std::string& part : parts) {
    const std::size_t folder = part.find('='), inside = part.find(':', folder);
    if (folder == part.npos) throw std::runtime_error("\"" + part + "\" is not GROUP=FOLDER");
    FileList& list = groups[part.substr(0, folder)];
    list.ver = version;
    Collect(fs::absolute(part.substr(folder + 1, inside - folder - 1)),
            inside == part.npos ? "" : part.substr(inside + 1), list);
  }
  VersionList all{version, {}};
  for (auto& [name, list] : groups) {
    std::ranges::sort(list.files, {}, &ListedFile::name);
    const std::string text = list.Write();
    Write(to, name, text);
    all.groups.push_back({name, FileHash(text), static_cast<int>(list.files.size())});
  }
  Write(to, std::string(GameConst::FILE_VERSION), all.Write());
}

}  // namespace

int main(int count, char** given) try {
  const std::vector<std::string> arguments(given + 1, given + count);
  const auto version = arguments.size() < 3 ? std::nullopt : ParseInt(arguments[1]);
  if (!version) throw std::runtime_error("usage: filelists TO VERSION GROUP=FOLDER[:PART]…");
  WriteLists(arguments[0], *version, {arguments.begin() + 2, arguments.end()});
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
