#include "shell/core/TimeEventManager.h"

#include <algorithm>

#include "shell/core/GameUtil.h"

namespace skip {

static const Registered<TimeEventManager> registered{"TimeEventManager"};

void TimeEventManager::AddDailyRefreshEvent(RefTo<DailyRefreshListener> listener) {
  if (std::find(daily.begin(), daily.end(), listener) != daily.end()) return;
  listener.Get()->AddTime = Now();
  daily.push_back(listener);
}

void TimeEventManager::OnFrame() {
  const auto isDue = [](const auto& listener) {
    return !listener || GameUtil::IsNewerDay(Now(), listener.Get()->AddTime);
  };
  for (;;) {
    const auto due = std::ranges::find_if(daily, isDue);
    if (due == daily.end()) return;
    const auto listener = *due;
    daily.erase(due);  // first, so that it may ask for the next day
    if (listener) listener.Get()->OnDailyRefresh();
  }
}

}  // namespace skip
