#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "shell/core/ComponentSingleton.h"
#include "shell/core/RefTo.h"
#include "shell/util/DateTime.h"

namespace skip {

// An action at set times of the game's clock, or of the wall's when `unscaled`:
// after `delay`, then every `interval`, `times` in all, or for ever below 0. It
// ends with its owner.
struct TimedEvent {
  TimedEvent(Mortal& owner, float delay, std::function<void()> action, int times = 1,
             float interval = 0)
      : owner(&owner), delay(delay), action(std::move(action)), times(times), interval(interval) {}

  void SetExcuteTime(float seconds);  // from now
  bool IsDue() const;

  Ref<Mortal> owner;
  float delay;
  std::function<void()> action;
  int times;  // left
  float interval;
  bool unscaled = false;
  double excuteTime = 0;

 private:
  double Time() const;
};
using TimedEventRef = std::shared_ptr<TimedEvent>;

// Told once, in the first frame of the day after it was added.
class DailyRefreshListener {
 public:
  virtual ~DailyRefreshListener() = default;
  virtual void OnDailyRefresh() = 0;
  DateTime AddTime{};
};

// Runs timed events, each at most once a frame: the next time counts from the
// frame it ran in. Actions may add and remove events, their own too.
class TimeEventManager : public ComponentSingleton<TimeEventManager> {
 public:
  void AddTimeEvent(TimedEventRef event);
  void RemoveTimeEvent(const TimedEventRef& event);
  void AddDailyRefreshEvent(RefTo<DailyRefreshListener> listener);
  void RemoveDailyRefreshEvent(RefTo<DailyRefreshListener> listener);

  void OnFrame() override;

 private:
  std::vector<TimedEventRef> timed;
  std::vector<RefTo<DailyRefreshListener>> daily;
  std::size_t at = 0;  // the event that the running pass is at
};

}  // namespace skip
