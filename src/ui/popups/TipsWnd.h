#pragma once

#include "ui/windows/Window.h"

namespace skip {

// A line of advice beside a question, between two stars that keep close to its words.
class TipsWnd : public WindowBase<TipsWnd> {
 public:
  void SetText(const std::string& text);
  void Hide() override;  // closes it: it fades with its question, and comes softly again
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }

 protected:
  void OnCreate() override;
};

}  // namespace skip
