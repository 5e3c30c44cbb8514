#pragma once

#include "ui/windows/Window.h"

namespace skip {

// Which version this is, and the pages that belong to it.
class AboutUsWnd : public WindowBase<AboutUsWnd> {
 public:
  // The rows "privacy" and "terms" of a screen, which are there when their pages are.
  static void BindPages(const Controls& screen);

 protected:
  void OnCreate() override;
};

}  // namespace skip
