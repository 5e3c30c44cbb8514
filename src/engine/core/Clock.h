#pragma once

#include <chrono>
#include <cstdint>

namespace skip {

using WallTime = std::chrono::system_clock::time_point;

// The time of the game. It advances once a frame; what the host measures is
// taken as it is, because the music plays on during a long frame.
class Clock {
 public:
  float FrameTime() const { return frameTime; }          // scaled
  float RealFrameTime() const { return realFrameTime; }  // not scaled
  double Now() const { return now; }                     // scaled seconds since the start
  double RealNow() const { return realNow; }
  std::int64_t FrameNumber() const { return frameNumber; }

  // 1 is normal. Takes effect in the next frame; music and requests keep their pace.
  float TimeScale() const { return timeScale; }
  void SetTimeScale(float scale) { timeScale = scale < 0 ? 0 : scale; }

  // The wall clock, which the player may set back.
  WallTime Utc() const { return wall; }
  // The local time as if it were UTC, for taking days and hours from it.
  WallTime Local() const { return wall + localOffset; }

  void Advance(double elapsed, WallTime utc, std::chrono::seconds offset);

 private:
  float frameTime = 0, realFrameTime = 0, timeScale = 1;
  double now = 0, realNow = 0;
  std::int64_t frameNumber = 0;
  WallTime wall{};
  std::chrono::seconds localOffset{0};
};

}  // namespace skip
