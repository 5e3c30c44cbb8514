#include "shell/core/ClockManager.h"

#include <algorithm>

namespace skip {

static const Registered<ClockManager> registered{"ClockManager"};

ClockRef ClockManager::CreateClock(Mortal& owner, float duration, int loopCount,
                                   std::function<void()> callback, bool unscaled,
                                   ClockEventType type) {
  if (type == ClockEventType::AttackMusic) {
    if (std::ranges::find(attacks, duration) != attacks.end()) return nullptr;
    attacks.push_back(duration);
  }
  joining.push_back(
      std::make_shared<TimedEvent>(owner, duration, std::move(callback), loopCount, duration));
  joining.back()->unscaled = unscaled;
  return joining.back();
}

void ClockManager::RemoveClock(const ClockRef& clock) {
  if (clock) leaving.push_back(clock);
}

void ClockManager::ClearAllClock() {
  leaving = active;
  leaving.insert(leaving.end(), joining.begin(), joining.end());
}

bool ClockManager::IsContain(const ClockRef& clock) const {
  const auto isIn = [&](const std::vector<ClockRef>& clocks) {
    return std::ranges::find(clocks, clock) != clocks.end();
  };
  return isIn(active) && clock->times != 0 && !isIn(leaving);
}

void ClockManager::OnFrame() {
  TimeEventManager& events = TimeEventManager::Instance();
  for (const ClockRef& clock : joining) events.AddTimeEvent(clock);
  active.insert(active.end(), joining.begin(), joining.end());
  joining.clear();
  attacks.clear();
  for (const ClockRef& clock : std::exchange(leaving, {})) {
    events.RemoveTimeEvent(clock);
    std::erase(active, clock);
  }
  std::erase_if(active, [](const ClockRef& clock) { return clock->times == 0 || !clock->owner; });
}

}  // namespace skip
