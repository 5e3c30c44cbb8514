/*
 * Derives the folders for the built content and the player's data from the running process and its
 * environment.
 */
#include "engine/host/Host.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace skip {

std::string Host::PackageFolder() {
  std::error_code error;
  const auto program = std::filesystem::read_symlink("/proc/self/exe", error);
  // Two levels up, then down: /opt/game/bin/skipstone gives /opt/game/package.
  return program.parent_path().parent_path() / "package";
}

std::string Host::PlayerFolder() {
  // The standard wants relative paths ignored.
  const char* shared = std::getenv("XDG_DATA_HOME");
  if (shared && *shared == '/') return std::string(shared) + "/skipstone";
  const char* home = std::getenv("HOME");
  // The user database is asked only when HOME is unset or empty.
  if (const passwd* user = home && *home ? nullptr : ::getpwuid(::getuid())) home = user->pw_dir;
  return home && *home ? std::string(home) + "/.local/share/skipstone" : "";
}

}  // namespace skip
