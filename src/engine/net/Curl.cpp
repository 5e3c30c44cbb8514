#include "engine/net/Curl.h"

#include <dlfcn.h>

#include <stdexcept>

namespace skip {

void* FindInCurl(const char* function) {
  static void* const library = ::dlopen("libcurl.so.4", RTLD_NOW);
  void* found = library ? ::dlsym(library, function) : nullptr;
  if (!found) throw std::runtime_error("curl doesn't answer, so there is no network");
  return found;
}

const Curl& curl() {
  static const Curl loaded;
  return loaded;
}

}  // namespace skip
