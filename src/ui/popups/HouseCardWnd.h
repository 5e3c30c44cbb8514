#pragma once

#include "ui/windows/Window.h"

namespace skip {

// The lake at rest, the seconds that are left, and a way out: what the player
// sees of a house card. It lies above everything else.
class HouseCardWnd : public WindowBase<HouseCardWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  void CountDown();
};

}  // namespace skip
