#include "engine/files/SpareFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "engine/files/Files.h"

namespace skip {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kName = "second-";

int Open(const std::string& folder) {
  return ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
}

// One game at a time makes such a folder or clears them away: a new one is not locked yet.
struct Turn {
  explicit Turn(const std::string& shared) : folder(Open(shared)) { ::flock(folder, LOCK_EX); }
  ~Turn() { ::close(folder); }
  const int folder;
};

// As links, which cost nothing. A new version of a file takes its place, and what is still being
// downloaded grows in both games for itself.
void LinkDownloads(const fs::path& from, const fs::path& to) {
  std::error_code error, ignored;
  for (fs::recursive_directory_iterator file(from, error), end; !error && file != end;
       file.increment(error)) {
    const fs::path place = to / file->path().lexically_relative(from);
    if (file->is_directory(ignored))
      fs::create_directories(place, ignored);
    else if (place.extension() != ".part")
      fs::create_hard_link(*file, place, ignored);
  }
}

// As a link, too: a full disk has room for one. Where the disk knows none, whole or not at all.
void BringSettings(const std::string& from, const std::string& to) {
  const std::string name = "settings.json";
  std::error_code error;
  fs::create_hard_link(fs::canonical(from + '/' + name, error), to + '/' + name, error);
  if (!error) return;
  if (const auto settings = Files(from).ReadText(name)) Files(to).Write(name, *settings);
}

}  // namespace

SpareFolder::SpareFolder(const std::string& shared) {
  {
    const Turn turn(shared);
    std::string made = shared + '/' + std::string(kName) + "XXXXXX";
    if (!::mkdtemp(made.data())) return;
    path = made;
    lock = Open(path);
    ::flock(lock, LOCK_EX);
  }
  BringSettings(shared, path);
  std::error_code ignored;
  fs::create_directory(path + "/downloads", ignored);
  LinkDownloads(shared + "/downloads", path + "/downloads");
}

SpareFolder::~SpareFolder() {
  std::error_code ignored;
  if (!path.empty()) fs::remove_all(path, ignored);
  if (lock >= 0) ::close(lock);
}

void SpareFolder::ClearAway(const std::string& shared) {
  const Turn turn(shared);
  std::error_code error, ignored;
  for (fs::directory_iterator at(shared, error), end; !error && at != end; at.increment(error)) {
    if (!at->path().filename().string().starts_with(kName)) continue;
    const int left = Open(at->path());
    if (::flock(left, LOCK_EX | LOCK_NB) == 0) fs::remove_all(*at, ignored);
    ::close(left);
  }
}

}  // namespace skip
