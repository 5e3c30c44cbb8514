#include "ui/shop/UITryTime.h"

#include "engine/core/Schedule.h"
#include "hub/PebbleFlow.h"
#include "ui/text/Amount.h"

namespace skip {

static const Registered<UITryTime> registered{"UITryTime"};

std::chrono::seconds UITryTime::TimeLeft(const WeaponData& pebble) {
  return std::chrono::minutes(pebble.TryDuration) - (Now() - pebble.LastTryDateTime().Get());
}

void UITryTime::SetTime(const WeaponRef& pebble) {
  weapon = pebble;
  CancelCalls();
  const bool lent = weapon->IsUnlock() != 1 && weapon->IsTrying();
  SetActive(lent);
  if (!lent) return;
  ShowTime();
  Every(1, 1, [this] { ShowTime(); });
}

void UITryTime::ShowTime() {
  if (weapon->IsTrying()) return SetText("remaining", ClockText(TimeLeft(*weapon)));
  In(0, [this] {  // this clock ends itself with it
    SetActive(false);
    CancelCalls();
    GameFlow::TryWeaponOver();
    if (timeOver) timeOver();
  });
}

}  // namespace skip
