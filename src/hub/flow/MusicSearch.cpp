#include "hub/flow/MusicSearch.h"

#include <mntent.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "engine/files/Files.h"
#include "resources/audio/MusicFile.h"

namespace skip {

namespace fs = std::filesystem;

namespace {

// A folder or link that is still to be looked at. What lies in the folder itself comes before what
// links lead to, and then goes by its path: where two ways lead to a song, it is always found on
// the same one, under which a song of the player's may be known.
struct Place {
  int links = 0;  // on the way
  fs::path path;
  fs::path target;  // where it lies or leads to, unless more links follow
  auto operator<=>(const Place&) const = default;
};

// What a Mac leaves beside each song ("._01 Song.mp3"), what was thrown away, what programs keep.
// But "...And Justice for All" and ".38 Special" are music.
bool IsHidden(const std::string& name) {
  const bool hidden = name.starts_with('.') && name.find_first_not_of(". 0123456789") == 1;
  return hidden || name == "$RECYCLE.BIN";
}

bool IsAt(const std::string& place, const std::string& folder) {
  return place == folder || IsInFolder(place, folder);
}

// The folder at which its drive joins the others. The system knows that without asking the drive.
std::string DriveOf(const std::string& place) {
  std::string drive;
  const std::unique_ptr<FILE, int (*)(FILE*)> mounts(::setmntent("/proc/self/mounts", "r"),
                                                     ::endmntent);
  while (const mntent* mount = mounts ? ::getmntent(mounts.get()) : nullptr) {
    const std::string folder = mount->mnt_dir;
    if (IsAt(place, folder) && folder.size() > drive.size()) drive = folder;
  }
  return drive;
}

GameFlow::FoundSongs::value_type Song(const fs::path& file) { return {file.stem(), file}; }

}  // namespace

// An error ends the folder in which it happens, and no other one.
void MusicSearch::Run(std::shared_ptr<MusicSearch> search) {
  const auto isAwaited = [&search] { return search.use_count() > 1; };
  const auto isSilent = [&search](const std::string& place) {
    return std::ranges::any_of(search->silent,
                               [&](const auto& other) { return IsAt(place, other); });
  };
  auto& found = search->found;
  std::error_code error;
  std::set<Place> ahead{{0, search->folder, search->folder}};
  // By where they really lie: the folders that were looked through, and single files.
  std::map<fs::path, fs::path> entered, linked;
  while (!ahead.empty() && isAwaited()) {
    const auto [links, path, target] = std::move(ahead.extract(ahead.begin()).value());
    if (isSilent(target)) continue;
    search->Ask(target);
    const fs::path real = fs::canonical(path, error);
    if (error || isSilent(real)) continue;
    if (!fs::is_directory(real, error)) {
      if (MusicFile::IsMusic(path) && fs::is_regular_file(real, error)) linked.emplace(real, path);
      continue;
    }
    if (!entered.emplace(real, path).second) continue;
    if (entered.size() == 1) search->SetHome(real);
    for (fs::directory_iterator file(path, error); file != fs::directory_iterator() && isAwaited();
         file.increment(error)) {
      search->Ask(real);
      const fs::path name = file->path().filename();
      if (IsHidden(name)) continue;
      if (file->is_symlink(error))
        ahead.insert(
            {links + 1, *file, (real / fs::read_symlink(*file, error)).lexically_normal()});
      else if (file->is_directory(error))
        ahead.insert({links, *file, real / name});
      else if (MusicFile::IsMusic(name) && file->is_regular_file(error))
        found.insert(Song(*file));
    }
  }
  for (const auto& [real, path] : linked) {
    const auto home = entered.find(real.parent_path());
    if (home == entered.end() || !found.contains(Song(home->second / real.filename())))
      found.insert(Song(path));
  }
  search->ended = true;
}

void MusicSearch::Ask(const std::string& place) {
  const std::lock_guard lock(mutex);
  asked = place;
  askedAt = std::chrono::steady_clock::now();
}

void MusicSearch::SetHome(const std::string& place) {
  const std::lock_guard lock(mutex);
  home = place;
}

bool MusicSearch::IsSilent() const {
  const std::lock_guard lock(mutex);
  return !ended && std::chrono::steady_clock::now() - askedAt > patience;
}

std::string MusicSearch::SilentFolder() const {
  const std::lock_guard lock(mutex);
  const std::string drive = DriveOf(asked);
  return drive.empty() || IsAt(home, drive) ? asked : drive;
}

}  // namespace skip
