#pragma once

#include "ui/windows/Window.h"

namespace skip {

// The song is loaded and the pebble lies ready: a touch on the lake begins.
class PrepareWnd : public WindowBase<PrepareWnd> {
 protected:
  void OnCreate() override;
};

}  // namespace skip
