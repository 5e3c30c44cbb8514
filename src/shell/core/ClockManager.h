#pragma once

#include <functional>
#include <vector>

#include "engine/core/Schedule.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

enum class ClockEventType { None = 0, AttackMusic = 1 };

// Countdowns on the engine's schedule that call back when they run out, round
// after round of one length. They end with their owner.
class ClockManager : public ComponentSingleton<ClockManager> {
 public:
  // `loopCount` below 0: for ever. None for a second one of the music's attack with
  // the same length in one frame.
  DelayHandle CreateClock(Mortal& owner, float duration, int loopCount,
                          std::function<void()> callback, bool unscaled = false,
                          ClockEventType type = ClockEventType::None);
  void RemoveClock(DelayHandle clock) { clock.Cancel(); }
  void ClearAllClock();
  bool IsContain(const DelayHandle& clock) const { return clock.Pending(); }

 private:
  std::vector<DelayHandle> clocks;
  std::vector<float> attacks;  // lengths of those begun in `attackFrame`
  std::int64_t attackFrame = 0;
};

}  // namespace skip
