#pragma once

namespace skip {

// The shared picture behind pages: it stands right behind the topmost visible
// window that asks for one.
class BackgroundExtWnd {
 public:
  static void Locate();
};

// The screen as it was, blurred, behind popups that ask for it.
class BackgroundBlurWnd {
 public:
  static void Locate(bool show);
};

}  // namespace skip
