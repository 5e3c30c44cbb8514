#pragma once

#include <memory>

#include "engine/host/HostActivity.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

// Finds what stands around the game once, and hands it out.
class SDKManager : public ComponentSingleton<SDKManager> {
 public:
  HostActivity& CurrentActivity();

 private:
  std::unique_ptr<HostActivity> activity;
};

// What the game asks of it now and then.
class AndroidTool {
 public:
  // Who can tell the country without a network.
  static bool HaveSimToGetIP();
  static bool DeviceToGetIP();
  // Puts the game among the programs of the desktop, or on a phone's first screen.
  static bool CreatShortCut();
};

}  // namespace skip
