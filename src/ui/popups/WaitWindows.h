#pragma once

#include "ui/windows/Window.h"

namespace skip {

// Turns while something loads and all touches are held back (Global::ShowLoadingStart).
class EmptyForLoadingWnd : public WindowBase<EmptyForLoadingWnd> {
 public:
  void Progress(int percent);        // below 1 there is no number
  static void CountTo(int seconds);  // to see it: 100 % after so long
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Common; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;
};

// Covers the screen while a rewarded pause gets ready. It never closes itself:
// whoever has opened it asks NeedClose and then calls SetClose.
class AdWaitWnd : public WindowBase<AdWaitWnd> {
 public:
  static void Show(float seconds);
  static bool NeedClose();  // the time is up, or there is none
  static void SetClose();

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }
  bool CanBeActiveWindow() const override { return false; }

 private:
  using Window::Show;
  DelayHandle countDown;
};

}  // namespace skip
