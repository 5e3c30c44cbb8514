#include "shell/core/ClockManager.h"

#include <algorithm>
#include <utility>

namespace skip {

static const Registered<ClockManager> registered{"ClockManager"};

DelayHandle ClockManager::CreateClock(Mortal& owner, float duration, int loopCount,
                                      std::function<void()> callback, bool unscaled,
                                      ClockEventType type) {
  if (type == ClockEventType::AttackMusic) {
    const std::int64_t frame = engine().clock.FrameNumber();
    if (std::exchange(attackFrame, frame) != frame) attacks.clear();
    if (std::ranges::find(attacks, duration) != attacks.end()) return {};
    attacks.push_back(duration);
  }
  std::erase_if(clocks, [](const DelayHandle& clock) { return !clock.Pending(); });
  clocks.push_back(engine().schedule->Call(
      owner, {.delay = duration, .period = duration, .count = loopCount, .unscaled = unscaled},
      std::move(callback)));
  return clocks.back();
}

void ClockManager::ClearAllClock() {
  for (DelayHandle& clock : std::exchange(clocks, {})) clock.Cancel();
}

}  // namespace skip
