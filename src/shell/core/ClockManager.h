#pragma once

#include "shell/core/TimeEventManager.h"

namespace skip {

enum class ClockEventType { None = 0, AttackMusic = 1 };

using ClockRef = TimedEventRef;

// Countdowns that call back when they run out: timed events whose rounds are all of
// one length. New ones join at the end of the frame and run from the next, and until
// then removed ones run on.
class ClockManager : public ComponentSingleton<ClockManager> {
 public:
  // `loopCount` below 0: for ever. None for a second one of the music's attack with
  // the same length in one frame.
  ClockRef CreateClock(Mortal& owner, float duration, int loopCount, std::function<void()> callback,
                       bool unscaled = false, ClockEventType type = ClockEventType::None);
  void RemoveClock(const ClockRef& clock);
  void ClearAllClock();
  bool IsContain(const ClockRef& clock) const;  // runs

  void OnFrame() override;

 private:
  std::vector<ClockRef> active, joining, leaving;
  std::vector<float> attacks;  // lengths that this frame has had
};

}  // namespace skip
