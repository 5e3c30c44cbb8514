#pragma once

#include "ui/windows/Window.h"

namespace skip {

// What a new player sees before the very first song: a hint how to steer, and
// the whole lake to touch. It takes the place of the usual screen there.
class GuideWnd : public WindowBase<GuideWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  void OnTapToPlay();
};

}  // namespace skip
