#include "engine/net/Curl.h"

#include <dlfcn.h>

#include <csignal>
#include <stdexcept>

namespace skip {

void* FindInCurl(const char* function) {
  static void* const library = ::dlopen("libcurl.so.4", RTLD_NOW);
  void* found = library ? ::dlsym(library, function) : nullptr;
  if (!found) throw std::runtime_error("curl doesn't answer, so there is no network");
  return found;
}

const Curl& curl() {
  // A server that hangs up while it is being told something is an error; the signal would end
  // the game. Heard instead of ignored, it still ends programs that the game starts.
  [[maybe_unused]] static const auto before = std::signal(SIGPIPE, [](int) {});
  static const Curl loaded;
  return loaded;
}

}  // namespace skip
