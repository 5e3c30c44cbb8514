#pragma once

#include <sys/resource.h>

#include <csignal>

namespace skip {

// As long as it lives no file grows beyond so many bytes, as on a disk without space.
class FullDisk {
 public:
  explicit FullDisk(rlim_t bytes = 0) {
    std::signal(SIGXFSZ, SIG_IGN);
    Limit(bytes);
  }
  ~FullDisk() { Limit(RLIM_INFINITY); }
  FullDisk(const FullDisk&) = delete;

 private:
  static void Limit(rlim_t bytes) {
    const rlimit limit{bytes, RLIM_INFINITY};
    ::setrlimit(RLIMIT_FSIZE, &limit);
  }
};

}  // namespace skip
