#pragma once

#include "ui/windows/Window.h"

namespace skip {

// A pebble as a welcome. Only after a moment it can be declined. Who takes it on a
// result throws it in the next song.
class WeaponPop : public WindowBase<WeaponPop> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void Get();
};

}  // namespace skip
