#include "shell/core/TimeEventManager.h"

#include <algorithm>

#include "shell/core/GameUtil.h"

namespace skip {

static const Registered<TimeEventManager> registered{"TimeEventManager"};

DelayHandle TimeEventManager::AddTimeEvent(Mortal& owner, TimedEvent event) {
  return engine().schedule->Call(
      owner, {.delay = event.delay, .period = event.interval, .count = event.times},
      std::move(event.action));
}

void TimeEventManager::AddDailyRefreshEvent(RefTo<DailyRefreshListener> listener) {
  if (std::find(daily.begin(), daily.end(), listener) != daily.end()) return;
  listener.Get()->AddTime = Now();
  daily.push_back(listener);
}

void TimeEventManager::RemoveDailyRefreshEvent(RefTo<DailyRefreshListener> listener) {
  std::erase(daily, listener);
}

void TimeEventManager::OnFrame() {
  for (const auto& listener : std::vector(daily)) {
    if (!listener) {
      RemoveDailyRefreshEvent(listener);
    } else if (GameUtil::IsNewerDay(Now(), listener.Get()->AddTime)) {
      RemoveDailyRefreshEvent(listener);  // first, so that it may ask for the next day
      listener.Get()->OnDailyRefresh();
    }
  }
}

}  // namespace skip
