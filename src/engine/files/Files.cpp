/*
 * Reads and writes whole files in one folder, maps files into memory, and finds packaged resources
 * through an index. Names given to Files pass through Join before they reach ReadWhole, WritePath
 * or the disk; a refused one ends as an empty result or false. Package instead looks names up in
 * the map its constructor fills, so a name that is not in it yields no path. System failures come
 * back as empty results or false, and failed writes are logged as well.
 */
#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/core/Log.h"

namespace skip {

namespace fs = std::filesystem;

namespace {

// What a write leaves beside its target when it is cut off; the next one removes it.
constexpr std::string_view kUnfinished = ".new~";
// With the 5 bytes of the ending, a name beside the target has at most 205 bytes, below the usual
// limit of 255.
constexpr std::size_t kLongestName = 200;  // bytes before it

// Closes its descriptor on every way out of a scope; a failed open leaves a negative number, which
// is skipped. Do not copy it, or the same number is closed twice.
struct Descriptor {
  int number;
  ~Descriptor() {
    if (number >= 0) ::close(number);
  }
};

template <class Content>
std::optional<Content> ReadWhole(const std::string& path) {
  // Non-blocking, so that a pipe in a file's place cannot hold up the game.
  const Descriptor file{::open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)};
  struct stat facts {};
  if (file.number < 0 || ::fstat(file.number, &facts) != 0 || !S_ISREG(facts.st_mode)) return {};
  // The size is taken once. An empty file skips the loop and gives empty content, not nullopt; a
  // file that shrinks meanwhile makes read return 0 and counts as unreadable.
  Content content(static_cast<std::size_t>(facts.st_size), {});
  std::size_t got = 0;
  while (got < content.size()) {
    const ssize_t piece = ::read(file.number, content.data() + got, content.size() - got);
    // A signal came before any data did, so the same piece is asked for again.
    if (piece < 0 && errno == EINTR) continue;
    if (piece <= 0) return {};  // half a file is none
    got += static_cast<std::size_t>(piece);
  }
  return content;
}

// One write may take only part: of 10 bytes with 4 taken, the next round offers the remaining 6.
bool WriteAll(int file, std::string_view content) {
  while (!content.empty()) {
    const ssize_t written = ::write(file, content.data(), content.size());
    if (written < 0 && errno != EINTR) return false;
    if (written > 0) content.remove_prefix(static_cast<std::size_t>(written));
  }
  return true;
}

// Reads errno, so call it straight after the failed call, before an unlink or close can change it.
bool Fail(const std::string& path) {
  Log::Warning("Could not write " + path + ": " + std::strerror(errno));
  return false;
}

}  // namespace

std::optional<std::string> Files::Join(std::string_view base, std::string_view name) {
  if (base.empty() || name.empty() || name.front() == '/') return {};
  // As a signed char, UTF-8 bytes from 0x80 up would be negative and refused as control
  // characters.
  if (std::any_of(name.begin(), name.end(), [](unsigned char c) { return c < 0x20 || c == 0x7F; }))
    return {};
  // Compares whole parts between slashes: "a/../b" is refused, "a..b" is not.
  for (const fs::path& part : fs::path(name))
    if (part == "." || part == "..") return {};
  std::string path(base);
  if (path.back() != '/') path += '/';
  return path.append(name);
}

std::optional<Bytes> Files::ReadPath(const std::string& path) { return ReadWhole<Bytes>(path); }

bool Files::WritePath(const std::string& path, std::string_view content) {
  std::error_code error;
  // The error is not looked at, since a folder that is still missing makes the open below fail.
  fs::create_directories(fs::path(path).parent_path(), error);
  // A name may be as long as the disk allows; with an ending it would be longer.
  const std::size_t name = path.rfind('/') + 1;
  // In "/d/abc" the name begins at 3, which gives "/d/abc.new~". Without a slash, npos + 1 wraps
  // to 0. The neighbour must share the target's folder, because rename cannot cross file systems.
  const std::string beside = path.substr(0, name + kLongestName) + std::string(kUnfinished);
  ::unlink(beside.c_str());
  {
    // O_EXCL insists on a new file, so nothing that already lies under this name is written to.
    const Descriptor file{::open(beside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600)};
    if (file.number < 0) return Fail(path);
    // The new content must be on the disk before the name points to it.
    if (!WriteAll(file.number, content) || ::fdatasync(file.number) != 0) {
      Fail(path);
      ::unlink(beside.c_str());
      return false;
    }
  }
  // Replaces the target in one step, so a reader finds either the old content or the new.
  if (::rename(beside.c_str(), path.c_str()) == 0) return true;
  Fail(path);
  ::unlink(beside.c_str());
  return false;
}

std::optional<Bytes> Files::Read(std::string_view name) const {
  const auto path = Join(folder, name);
  return path ? ReadWhole<Bytes>(*path) : std::nullopt;
}

std::optional<std::string> Files::ReadText(std::string_view name) const {
  const auto path = Join(folder, name);
  return path ? ReadWhole<std::string>(*path) : std::nullopt;
}

bool Files::Write(std::string_view name, std::string_view content) {
  const auto path = Join(folder, name);
  return path && WritePath(*path, content);
}

bool Files::Exists(std::string_view name) const {
  const auto path = Join(folder, name);
  std::error_code error;
  return path && fs::exists(*path, error);
}

// A missing target is no error for remove_all and gives true. Join refuses an empty name, so the
// folder itself cannot be removed this way.
bool Files::Remove(std::string_view name) {
  const auto path = Join(folder, name);
  if (!path) return false;
  std::error_code error;
  fs::remove_all(*path, error);
  return !error;
}

std::vector<std::string> Files::List(std::string_view subfolder) const {
  // Join refuses an empty name, so the folder itself needs its own case.
  const auto path = subfolder.empty() ? std::optional(folder) : Join(folder, subfolder);
  std::vector<std::string> names;
  std::error_code error;
  if (path)
    for (fs::directory_iterator at(*path, error), end; !error && at != end; at.increment(error))
      if (std::string name = at->path().filename(); !name.ends_with(kUnfinished))
        names.push_back(std::move(name));
  std::sort(names.begin(), names.end());
  return names;
}

FileView::FileView(const std::string& path) {
  const Descriptor file{::open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)};
  struct stat facts {};
  if (file.number < 0 || ::fstat(file.number, &facts) != 0 || !S_ISREG(facts.st_mode)) return;
  const auto length = static_cast<std::size_t>(facts.st_size);
  // An empty file has length 0, which mmap refuses, so its view stays empty like that of a missing
  // file. The mapping outlives the descriptor, which closes when the constructor returns.
  void* at = ::mmap(nullptr, length, PROT_READ, MAP_PRIVATE | MAP_POPULATE, file.number, 0);
  if (at == MAP_FAILED) return;
  start = static_cast<const std::uint8_t*>(at);
  size = length;
}

// Spans taken from Content are invalid from here on.
FileView::~FileView() {
  if (start) ::munmap(const_cast<std::uint8_t*>(start), size);
}

Package::Package(std::string packageFolder) : folder(std::move(packageFolder)) {
  std::error_code error;
  std::vector<std::string> found;
  for (fs::recursive_directory_iterator at(folder, error), end; !error && at != end;
       at.increment(error))
    if (at->is_regular_file(error)) found.push_back(at->path().lexically_relative(folder));
  // The order decides who gets a shared short name, since emplace keeps the first entry: of
  // "a/B.json" and "a/B.png", "a/B" finds the former.
  std::sort(found.begin(), found.end());
  for (const std::string& path : found) {
    paths.emplace(path, path);
    paths.emplace(fs::path(path).replace_extension(), path);
  }
}

std::string Package::Path(std::string_view name) const {
  const auto found = paths.find(name);
  return found == paths.end() ? std::string() : folder + "/" + found->second;
}

bool Package::Exists(std::string_view name) const { return paths.contains(name); }

bool Package::HasFolder(const std::string& name) const {
  // Keys are sorted, so if any begins with the folder and a slash, the first one not below that
  // prefix does.
  const auto first = paths.lower_bound(name + '/');
  return first != paths.end() && IsInFolder(first->first, name);
}

std::optional<std::string> Package::Text(std::string_view name) const {
  const std::string path = Path(name);
  return path.empty() ? std::nullopt : ReadWhole<std::string>(path);
}

std::optional<Bytes> Package::Data(std::string_view name) const {
  const std::string path = Path(name);
  return path.empty() ? std::nullopt : ReadWhole<Bytes>(path);
}

std::vector<std::string> Package::List(std::string_view subfolder) const {
  const std::string prefix = subfolder.empty() ? std::string() : std::string(subfolder) + "/";
  std::vector<std::string> names;
  for (auto at = paths.lower_bound(prefix); at != paths.end() && at->first.starts_with(prefix);
       ++at) {
    // "charts/A.json" has two keys: the full one is dropped here, and "charts/A" is listed as "A".
    // A file without an ending has one key, which stays. Names that still hold a slash lie deeper
    // and are left out.
    const bool withEnding = at->first == at->second && fs::path(at->first).has_extension();
    const std::string name = at->first.substr(prefix.size());
    if (!withEnding && name.find('/') == std::string::npos) names.push_back(name);
  }
  return names;
}

}  // namespace skip
