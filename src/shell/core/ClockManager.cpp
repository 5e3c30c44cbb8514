#include "shell/core/ClockManager.h"

#include <algorithm>

namespace skip {

static const Registered<ClockManager> registered{"ClockManager"};

ClockRef ClockManager::CreateClock(Mortal& owner, float duration, int loopCount,
                                   std::function<void()> callback, bool unscaled,
                                   ClockEventType type) {
  if (type == ClockEventType::AttackMusic)
    for (const ClockRef& clock : joining)
      if (clock->mEventType == type && clock->duration == duration) return nullptr;
  joining.push_back(std::make_shared<ClockEntry>(
      ClockEntry{&owner, std::move(callback), duration, duration, loopCount, unscaled, type}));
  return joining.back();
}

void ClockManager::RemoveClock(const ClockRef& clock) {
  if (clock) clock->removed = true;
}

void ClockManager::ClearAllClock() {
  for (const auto& clocks : {active, joining})
    for (const ClockRef& clock : clocks) RemoveClock(clock);
}

bool ClockManager::IsContain(const ClockRef& clock) const {
  return clock && !clock->removed && std::find(active.begin(), active.end(), clock) != active.end();
}

void ClockManager::OnFrame() {
  const auto isOver = [](const ClockRef& clock) {
    return clock->removed || clock->loopCount == 0 || !clock->owner;
  };
  std::erase_if(active, isOver);
  for (const ClockRef& clock : active) {  // callbacks mark and queue, but never change this list
    clock->lastDuration -=
        clock->unscaleTime ? engine().clock.RealFrameTime() : engine().clock.FrameTime();
    if (clock->lastDuration > 0 || !clock->owner) continue;
    if (clock->loopCount > 0) --clock->loopCount;
    if (clock->loopCount != 0) clock->lastDuration = clock->duration;
    if (clock->eventCallback) clock->eventCallback();
  }
  active.insert(active.end(), joining.begin(), joining.end());
  joining.clear();
}

}  // namespace skip
