/*
 * Switches the engine's UI input off and on, alone or together with a busy window, and turns a
 * server's milliseconds into local time.
 */
#include "hub/Global.h"

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "hub/GameFlow.h"
#include "shell/core/GameLog.h"

namespace skip {

class EmptyForLoadingWnd;

void Global::SetTouchEventEnable(bool active) { engine().input->uiEnabled = active; }

void Global::ShowLoadingStart() {
  GameLog::Debug("Busy");
  SetTouchEventEnable(false);
  GameFlow::OpenWnd<EmptyForLoadingWnd>();
}

void Global::ShowLoadingEnd() {
  GameLog::Debug("No longer busy");
  SetTouchEventEnable(true);
  GameFlow::Close<EmptyForLoadingWnd>();
}

DateTime Global::JSLongToDataTime(std::int64_t longTime) {
  using namespace std::chrono;
  const Clock& clock = engine().clock;
  // The cast cuts towards zero: an offset of 5 h 30 min counts as 5 h, one of -3 h 30 min as -3 h.
  const auto zone = duration_cast<hours>(clock.Local() - clock.Utc());
  return DateTime(floor<seconds>(milliseconds(longTime)) + zone);
}

}  // namespace skip
