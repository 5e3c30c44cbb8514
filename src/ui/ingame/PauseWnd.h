#pragma once

#include "ui/windows/Window.h"

namespace skip {

// The song stands still. On with it, or straight to its result.
class PauseWnd : public WindowBase<PauseWnd> {
 protected:
  void OnCreate() override;

 private:
  void OnContinue();
  void OnBack();
};

// The song stands still until the next touch, and goes on from there at once. The player
// has only let go of the pebble for a moment.
class TouchResumeWnd : public WindowBase<TouchResumeWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  void OnTouchResume();
};

}  // namespace skip
