/*
 * Runs timed events as steps that the engine's schedule calls in each frame, and tells daily
 * listeners of a new day from OnFrame. Each step carries its own due time and count; the listeners
 * wait in `daily` and leave it before they are told.
 */
#include "shell/core/TimeEventManager.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "shell/core/GameUtil.h"

namespace skip {

static const Registered<TimeEventManager> registered{"TimeEventManager"};

DelayHandle TimeEventManager::AddTimeEvent(Mortal& owner, TimedEvent event) {
  if (event.times == 0) return {};
  const auto now = [real = event.unscaled] {
    return real ? engine().clock.RealNow() : engine().clock.Now();
  };
  // The step must cancel itself, but its handle exists only once Call has returned. So it shares
  // this one, which is filled in afterwards.
  const auto handle = std::make_shared<DelayHandle>();
  const auto step = [due = now() + event.delay, event = std::move(event), now, handle]() mutable {
    if (now() < due) return;
    due = now() + event.interval;
    if (event.times > 0 && --event.times == 0) handle->Cancel();
    if (event.action) event.action();
  };
  *handle = engine().schedule->Call(owner, {.count = -1}, step);  // in each frame
  return *handle;
}

void TimeEventManager::AddDailyRefreshEvent(RefTo<DailyRefreshListener> listener) {
  if (std::find(daily.begin(), daily.end(), listener) != daily.end()) return;
  listener.Get()->AddTime = Now();
  daily.push_back(listener);
}

void TimeEventManager::OnFrame() {
  const auto isDue = [](const auto& listener) {
    // A listener that is gone counts as due, so that the loop below takes it off the list.
    return !listener || GameUtil::IsNewerDay(Now(), listener.Get()->AddTime);
  };
  for (;;) {
    // Searched from the start each time, since OnDailyRefresh may change the list. One that adds
    // itself again gets the present time and is not due, so the loop ends.
    const auto due = std::ranges::find_if(daily, isDue);
    if (due == daily.end()) return;
    const auto listener = *due;
    daily.erase(due);  // first, so that it may ask for the next day
    if (listener) listener.Get()->OnDailyRefresh();
  }
}

}  // namespace skip
