#pragma once

#include "ui/windows/Window.h"

namespace skip {

// How far the pebble goes for a drag: three usual values, or one of the player's
// own. A pebble on the page shows at once what that means.
class SensitiveWnd : public WindowBase<SensitiveWnd> {
 public:
  static std::string_view NameOfSpeed();  // key of the text for the present one

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  void BindToggles();
  void ShowSpeed(float speed) const;
  void OnClickClose();
};

}  // namespace skip
