#pragma once

#include "data/tables/WeaponTable.h"
#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

// Offers a pebble to throw for a while: a quiet pause lends it, and after some
// such times it stays.
class TryWeaponWnd : public WindowBase<TryWeaponWnd> {
 public:
  void Show(int pebbleId);

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  using Window::Show;
  void ShowProgress();
  WeaponRef weapon;
};

}  // namespace skip
