#pragma once

#include <cstdio>
#include <utility>

#include "engine/host/Host.h"

namespace skip {

class Graphics;

// The same game without a window, in virtual time: 60 frames are a second, as
// fast as the machine makes them. The same seed, date and input give the same
// run, picture and sound.
class TestHost : public Host {
 public:
  struct Options {
    std::string package = PackageFolder();
    std::string data;     // the player's folder; empty: a fresh one that goes with the host
    std::string music{};  // their own; empty: "Music" in the player's folder
    int width = 540, height = 960;
    int notch = 0;  // pixels of them
    std::uint64_t seed = 1;
    std::string date = "2026-06-15";  // the game begins at noon
    bool graphics = true;
  };

  // Fails with std::runtime_error and the reason.
  explicit TestHost(const Options& options);
  ~TestHost() override;

  // Where folders belong that are soon gone: in memory, where there is room, because saving
  // waits for a disk. $TMPDIR, if it is set, says otherwise.
  static std::string Scratch();
  static std::string FreshFolder();  // an empty one there; who asks for it removes it

  Engine& engine() { return *game; }
  void Start(StartGame start) { start(*game); }
  void Frames(int count);
  void Frame();
  void Resize(int width, int height);

  // What can be seen now. Few frames are drawn while time runs, because nobody looks.
  void DrawWhole();
  bool SavePicture(const std::string& file);
  // WAV of what was heard since the last call.
  bool SaveSound(const std::string& file);
  // Whether anything was heard since the last call.
  bool TakeHeard() { return std::exchange(anythingHeard, false); }

  // Ends the process as a crash would: nothing is saved, nobody says good-bye.
  [[noreturn]] void Kill();

 private:
  void RemoveFreshFolder();

  WallTime wallTime;
  std::string freshFolder;
  std::unique_ptr<Graphics> graphics;
  bool anythingHeard = false;
  std::FILE* heard;  // 16-bit stereo since the last SaveSound; on disk, since hours can go by
};

}  // namespace skip
