#pragma once

#include <deque>

#include "engine/core/Tween.h"
#include "ui/windows/Window.h"

namespace skip {

// Short notices that rise, stay a moment and fade: HintBoxWnd::Show("Copied").
// A new one pushes the others up, and the oldest of three out.
class HintBoxWnd : public WindowBase<HintBoxWnd> {
 public:
  // For so many seconds, and so many units higher than usual, if something lies there.
  static void Show(const std::string& text, float seconds = 1.5f, float higher = 0);

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  using Window::Show;
  struct Notice {
    std::string text;
    float seconds, higher;
  };
  struct Toast {
    Ref<Object> object;
    TweenGroup life;
  };
  void Step();
  void Push(float height);
  void Add(const Notice& notice);

  std::deque<Notice> pending;
  std::deque<Toast> toasts;  // newest first
  float interval = 0;        // seconds until the next one may come
};

}  // namespace skip
