#pragma once

#include "ui/windows/Window.h"

namespace skip {

// A line of advice above everything else, between two stars that keep close to it.
class TipsWnd : public WindowBase<TipsWnd> {
 public:
  void SetText(const std::string& text);
  bool CanBeActiveWindow() const override { return false; }
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
};

}  // namespace skip
