#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "engine/core/Beside.h"
#include "engine/host/DesktopHost.h"
#include "hub/StartGame.h"
#include "shell/GameConst.h"

namespace {

constexpr const char* kHelp =
    "Skipstone: a song becomes a road of stones on a lake, and you lead a pebble over it.\n"
    "\n"
    "  --help     this text\n"
    "  --version  which version this is\n"
    "\n"
    "Without a word the game opens. There, Escape pauses a song and leaves any other screen,\n"
    "and F11 switches to the full screen and back.\n";

int Play() {
  const int code = skip::DesktopHost().Run(skip::StartGame);
  if (skip::threadsBeside == 0) return code;
  // Whoever still reads must not meet what ends with the program. Until a silent drive answers the
  // system keeps all that is open, and FFmpeg would wait for its reader.
  ::close_range(0, ~0u, 0);
  std::_Exit(code);
}

}  // namespace

int main(int count, char** words) {
  if (count == 1) return Play();
  const std::string_view word = words[1];
  if (word == "--help") {
    std::fputs(kHelp, stdout);
  } else if (word == "--version") {
    std::printf("Skipstone %s\n", skip::GameConst::AppVersion.data());
  } else {
    std::fprintf(stderr, "Skipstone knows no \"%s\"; --help tells what it knows.\n", words[1]);
    return 2;
  }
  return 0;
}
