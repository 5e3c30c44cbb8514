#include "shell/core/TimeEventManager.h"

#include <algorithm>

#include "shell/core/GameUtil.h"

namespace skip {

static const Registered<TimeEventManager> registered{"TimeEventManager"};

double TimedEvent::Time() const {
  return unscaled ? engine().clock.RealNow() : engine().clock.Now();
}
void TimedEvent::SetExcuteTime(float seconds) { excuteTime = Time() + seconds; }
bool TimedEvent::IsDue() const { return Time() >= excuteTime; }

void TimeEventManager::AddTimeEvent(TimedEventRef event) {
  if (event->times == 0) return;
  event->SetExcuteTime(event->delay);
  timed.push_back(std::move(event));
}

void TimeEventManager::RemoveTimeEvent(const TimedEventRef& event) {
  const auto found = std::find(timed.begin(), timed.end(), event);
  if (found == timed.end()) return;
  // The pass goes on with the one that follows, which moves up.
  if (static_cast<std::size_t>(found - timed.begin()) <= at) --at;
  timed.erase(found);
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
  std::erase_if(timed, [](const TimedEventRef& event) { return !event->owner; });
  for (at = 0; at < timed.size(); ++at) {
    const TimedEventRef event = timed[at];
    if (!event->IsDue() || !event->owner) continue;
    if (event->action) event->action();
    if (std::find(timed.begin(), timed.end(), event) == timed.end()) continue;
    event->SetExcuteTime(event->interval);
    if (event->times > 0 && --event->times == 0) RemoveTimeEvent(event);
  }
  at = 0;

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
