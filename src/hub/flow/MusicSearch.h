#pragma once

#include <atomic>
#include <chrono>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "hub/GameFlow.h"

namespace skip {

// One look through a folder for all music in it. It runs on a thread of its own, because a large
// collection takes a while, and a drive that is gone never answers. Nobody waits for that thread:
// once everybody else has let go of the search it ends as soon as its drive answers, which may be
// after the game. So it touches nothing but this.
class MusicSearch {
 public:
  using Folders = std::vector<std::string>;
  using Seconds = std::chrono::duration<double>;
  // Neither the `silent` folders nor what lies in them are asked: others wait for that already.
  MusicSearch(std::string folder, Folders silent, Seconds patience)
      : folder(std::move(folder)), silent(std::move(silent)), patience(patience) {}
  static void Run(std::shared_ptr<MusicSearch> search);

  bool HasEnded() const { return ended; }
  GameFlow::FoundSongs found;  // once it has ended

  // A drive has not said a word for as long as this has patience.
  bool IsSilent() const;
  // What must not be asked meanwhile: all of that drive, unless the music folder lies on it, too.
  std::string SilentFolder() const;

 private:
  void Ask(const std::string& place);
  void SetHome(const std::string& place);

  const std::string folder;
  const Folders silent;
  const Seconds patience;
  std::atomic<bool> ended = false;

  mutable std::mutex mutex;
  std::string home, asked;  // where the folder really lies, and what is looked at
  std::chrono::steady_clock::time_point askedAt = std::chrono::steady_clock::now();
};

}  // namespace skip
