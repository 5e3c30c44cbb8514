/*
 * Moves the game's time on by one frame, applying the time scale to game time but not to real
 * time.
 */
#include "engine/core/Clock.h"

namespace skip {

void Clock::Advance(double elapsed, WallTime utc, std::chrono::seconds offset) {
  realFrameTime = static_cast<float>(elapsed);
  frameTime = realFrameTime * timeScale;
  realNow += elapsed;
  now += elapsed * timeScale;
  ++frameNumber;
  wall = utc;
  localOffset = offset;
}

}  // namespace skip
