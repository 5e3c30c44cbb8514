/*
 * Fetches the host activity on first request and keeps it for the SIM and shortcut queries; the
 * device's country is asked of the engine directly.
 */
#include "shell/device/SDKManager.h"

#include "engine/host/Device.h"

namespace skip {

static const Registered<SDKManager> registered{"SDKManager"};

HostActivity& SDKManager::CurrentActivity() {
  // The singleton owns the activity, so callers get only a reference.
  if (!activity) activity = engine().device->Activity();
  return *activity;
}

bool AndroidTool::HaveSimToGetIP() {
  return !SDKManager::Instance().CurrentActivity().SimCountry().empty();
}
bool AndroidTool::DeviceToGetIP() { return !engine().device->Country().empty(); }
bool AndroidTool::CreatShortCut() {
  return SDKManager::Instance().CurrentActivity().CreateShortcut();
}

}  // namespace skip
