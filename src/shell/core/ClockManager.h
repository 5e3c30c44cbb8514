#pragma once

#include <functional>
#include <vector>

#include "engine/core/Schedule.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

enum class ClockEventType { None = 0, AttackMusic = 1 };
using ClockEntry = DelayHandle;

// Countdowns on the engine's schedule that call back when they run out, round after round
// of one length; a round begins in the frame in which the last one has ended. They end
// with their owner. A component's own In and Every do for most things: take a clock where
// real seconds count, or where all of them end at once.
class ClockManager : public ComponentSingleton<ClockManager> {
 public:
  // `loopCount` below 0: for ever. None for a second one of the music's attack with
  // the same length in one frame.
  ClockEntry CreateClock(Mortal& owner, float duration, int loopCount,
                         std::function<void()> callback, bool unscaled = false,
                         ClockEventType type = ClockEventType::None);
  static void RemoveClock(ClockEntry clock) { clock.Cancel(); }
  void ClearAllClock();
  static bool IsContain(const ClockEntry& clock) { return clock.Pending(); }

 private:
  std::vector<ClockEntry> clocks;
  std::vector<std::pair<float, ClockEntry>> attacks;  // begun in `attackFrame`, by length
  std::int64_t attackFrame = 0;
};

}  // namespace skip
