/*
 * Starts countdowns through TimeEventManager and keeps a handle to each, so that ClearAllClock can
 * cancel them together. Clocks of type AttackMusic also stand in `attacks`, which refuses a second
 * pending one of equal length in the same frame.
 */
#include "shell/core/ClockManager.h"

#include <algorithm>
#include <utility>

#include "shell/core/TimeEventManager.h"

namespace skip {

static const Registered<ClockManager> registered{"ClockManager"};

ClockEntry ClockManager::CreateClock(Mortal& owner, float duration, int loopCount,
                                     std::function<void()> callback, bool unscaled,
                                     ClockEventType type) {
  if (type == ClockEventType::AttackMusic) {
    const std::int64_t frame = engine().clock.FrameNumber();
    if (std::exchange(attackFrame, frame) != frame) attacks.clear();
    for (const auto& [length, clock] : attacks)
      if (length == duration && clock.Pending()) return {};
  }
  // Handles that have ended are dropped here, at each new clock, so the list does not grow without
  // end.
  std::erase_if(clocks, [](const ClockEntry& clock) { return !clock.Pending(); });
  clocks.push_back(TimeEventManager::AddTimeEvent(
      owner, {duration, std::move(callback), loopCount, duration, unscaled}));
  if (type == ClockEventType::AttackMusic) attacks.emplace_back(duration, clocks.back());
  return clocks.back();
}

void ClockManager::ClearAllClock() {
  for (ClockEntry& clock : std::exchange(clocks, {})) clock.Cancel();
}

}  // namespace skip
