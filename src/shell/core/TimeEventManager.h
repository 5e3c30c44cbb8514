#pragma once

#include <functional>
#include <vector>

#include "engine/core/Schedule.h"
#include "shell/core/ComponentSingleton.h"
#include "shell/core/RefTo.h"
#include "shell/util/DateTime.h"

namespace skip {

// An action at set times: after `delay`, then every `interval`, `times` in all, or for ever
// below 0.
struct TimedEvent {
  float delay;
  std::function<void()> action;
  int times = 1;
  float interval = 0;
  bool unscaled = false;  // in real seconds, also while the game's time stands still
};

// Told once, in the first frame of the day after it was added.
class DailyRefreshListener {
 public:
  virtual ~DailyRefreshListener() = default;
  virtual void OnDailyRefresh() = 0;
  DateTime AddTime{};
};

// Knows when a new day begins, also in the middle of the game, and runs timed events: each
// at most once a frame, the next time counts from the frame it ran in. They end with their
// owner.
class TimeEventManager : public ComponentSingleton<TimeEventManager> {
 public:
  static DelayHandle AddTimeEvent(Mortal& owner, TimedEvent event);
  static void RemoveTimeEvent(DelayHandle event) { event.Cancel(); }
  void AddDailyRefreshEvent(RefTo<DailyRefreshListener> listener);
  void RemoveDailyRefreshEvent(RefTo<DailyRefreshListener> listener) {
    std::erase(daily, listener);
  }
  void OnFrame() override;

 private:
  std::vector<RefTo<DailyRefreshListener>> daily;
};

}  // namespace skip
