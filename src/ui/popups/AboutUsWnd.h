#pragma once

#include "ui/windows/Window.h"

namespace skip {

// Which version this is, and the pages that belong to it.
class AboutUsWnd : public WindowBase<AboutUsWnd> {
 protected:
  void OnCreate() override;
};

}  // namespace skip
