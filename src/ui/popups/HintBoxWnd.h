#pragma once

#include <deque>

#include "engine/core/Tween.h"
#include "ui/windows/Window.h"

namespace skip {

// Short notices that rise, stay a moment and fade: HintBoxWnd::Show("Copied").
// A new one pushes the others up, and the oldest of three out.
class HintBoxWnd : public WindowBase<HintBoxWnd> {
 public:
  static void Show(const std::string& text);

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  using Window::Show;
  struct Toast {
    Ref<Object> object;
    TweenGroup life;
  };
  void Step();
  void Push(float height);
  void Add(const std::string& text);

  std::deque<std::string> pending;
  std::deque<Toast> toasts;  // newest first
  float interval = 0;        // seconds until the next one may come
};

}  // namespace skip
