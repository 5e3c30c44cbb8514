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

}  // namespace skip
