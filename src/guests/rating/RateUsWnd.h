#pragma once

#include "ui/windows/Window.h"

namespace skip {

// Asks for one to five stars. Who likes the game is led to its page in the store;
// whoever has answered is not asked again that day.
class RateUsWnd : public WindowBase<RateUsWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  void OnRatePicked(int stars);
  void OnRateConfirm();
  void OnRateDecline();
  int picked = 0;
};

}  // namespace skip
