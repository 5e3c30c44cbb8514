#pragma once

#include "engine/core/Component.h"
#include "engine/core/Listeners.h"
#include "engine/ui/Pointer.h"

namespace skip {

// Tells a click, a double click and a long press apart. A click is told once
// it is certain that no second one follows.
class LongPressButton : public Component, public PressTaker, public ClickTaker, public HoverTaker {
 public:
  Listeners<> onClick, onDoubleClick, onPress;

  // --- authored
  float pressDurationTime = 1;  // seconds
  float doubleClickIntervalTime = 0.5f;
  bool responseOnceByPress = false;  // else a held press goes on telling

  void OnPress(const PointerEvent&) override;
  void OnRelease(const PointerEvent&) override { pressing = false; }
  void OnClick(const PointerEvent&) override;
  void OnEnter(const PointerEvent&) override {}
  void OnExit(const PointerEvent&) override { pressing = pressFired = false; }
  void OnFrame() override;

 private:
  bool pressing = false, pressFired = false;
  float pressTime = 0, clickTime = 0;
  int clickCount = 0;
};

}  // namespace skip
