#pragma once

#include "engine/render/Camera.h"
#include "ui/windows/Window.h"

namespace skip {

// What the player sees of a house card: all screens fade, and the lake itself
// is there, with the seconds that are left and a way out. It answers a touch.
class HouseCardWnd : public WindowBase<HouseCardWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void CountDown();

  Ref<Camera> scene;  // looks away meanwhile
};

}  // namespace skip
