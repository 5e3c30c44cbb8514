#pragma once

#include <vector>

#include "shell/core/ComponentSingleton.h"
#include "shell/core/RefTo.h"
#include "shell/util/DateTime.h"

namespace skip {

// Told once, in the first frame of the day after it was added.
class DailyRefreshListener {
 public:
  virtual ~DailyRefreshListener() = default;
  virtual void OnDailyRefresh() = 0;
  DateTime AddTime{};
};

// Knows when a new day begins, also in the middle of the game.
class TimeEventManager : public ComponentSingleton<TimeEventManager> {
 public:
  void AddDailyRefreshEvent(RefTo<DailyRefreshListener> listener);
  void OnFrame() override;

 private:
  std::vector<RefTo<DailyRefreshListener>> daily;
};

}  // namespace skip
