#pragma once

#include <chrono>

namespace skip {

// Holds the game at 60 (or 30) pictures a second whatever the display does,
// because drags, fades and colour changes count pictures.
class FramePacer {
 public:
  using Clock = std::chrono::steady_clock;

  // Whether the display's own beat can carry the game's: 60 or a multiple of
  // it. Waiting for a 75 or 144 Hz display would make the motion uneven.
  static bool FollowsDisplay(int displayRate);

  // When the next frame may begin, after one that began at `began`.
  Clock::time_point Next(Clock::time_point began, int rate);

  // How many steps of a sixtieth make up for so many seconds since the last frame.
  int Steps(double elapsed);

 private:
  Clock::time_point planned;
  double rest = 0;  // of a step
};

}  // namespace skip
