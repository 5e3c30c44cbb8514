#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "shell/core/ComponentSingleton.h"

namespace skip {

enum class ClockEventType { None = 0, AttackMusic = 1 };

// One running countdown. It ends with its owner.
struct ClockEntry {
  Ref<Mortal> owner;
  std::function<void()> eventCallback;
  float duration = 0;      // seconds of a round
  float lastDuration = 0;  // left of this one
  int loopCount = 1;       // rounds to go; below 0: for ever
  bool unscaleTime = false;
  ClockEventType mEventType = ClockEventType::None;
  bool removed = false;
};
using ClockRef = std::shared_ptr<ClockEntry>;

// Countdowns that call back when they run out. What a slow frame overshoots is
// dropped, so a repeated one never catches up. New ones join at the end of the
// frame and run from the next, and until then removed ones run on.
class ClockManager : public ComponentSingleton<ClockManager> {
 public:
  // None for a second one of the music's attack with the same length in one frame.
  ClockRef CreateClock(Mortal& owner, float duration, int loopCount, std::function<void()> callback,
                       bool unscaled = false, ClockEventType type = ClockEventType::None);
  void RemoveClock(const ClockRef& clock);
  void ClearAllClock();
  bool IsContain(const ClockRef& clock) const;

  void OnFrame() override;

 private:
  std::vector<ClockRef> active, joining;
};

}  // namespace skip
