#include "engine/host/FramePacer.h"

#include <algorithm>
#include <cmath>

namespace skip {

bool FramePacer::FollowsDisplay(int displayRate) {
  const int rest = displayRate % 60;
  return displayRate >= 59 && (rest <= 1 || rest == 59);  // many say 59 for 59.94
}

FramePacer::Clock::time_point FramePacer::Next(Clock::time_point began, int rate) {
  const auto length =
      std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(1.0 / rate));
  // A plan made once keeps the beat, where "from now" would add each frame's
  // lateness. Far behind it, a new plan begins.
  planned += length;
  if (planned < began || planned > began + length) planned = began + length;
  return planned;
}

int FramePacer::Steps(double elapsed) {
  if (elapsed > 1) return 1;  // the machine slept
  rest += elapsed * 60;
  const int steps = std::clamp(static_cast<int>(std::lround(rest)), 1, 6);
  // A display that is as good as right, such as one of 59.94 Hz, never has two steps.
  rest = std::clamp(rest - steps, -0.5, 0.5) * 0.95;
  return steps;
}

}  // namespace skip
