#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/ui/Pointer.h"

namespace skip {

// Lets a control of any kind hear of fingers. It has one handler of each kind;
// assigning another replaces it. Drags pass on to the list around the control.
//
//   EventTriggerListener::Get(row).onPointerClick = [this](const PointerEvent&) { … };
class EventTriggerListener : public Component,
                             public PressTaker,
                             public ClickTaker,
                             public HoverTaker,
                             public WheelTaker,
                             public SelectTaker {
 public:
  // That of the object, added when it has none.
  static EventTriggerListener& Get(Object& control);

  using PointDelegate = std::function<void(const PointerEvent&)>;
  PointDelegate onPointerClick, onPointerDown, onPointerUp, onPointerEnter, onPointerExit, onScroll;
  std::function<void(bool isPressed)> onPress;  // before onPointerDown and onPointerUp
  std::function<void(Object&)> onEnable;
  // Of the selected control, which has the keys Return, Escape and the arrows.
  std::function<void()> onSelect, onUpdateSelected, onDeselect, onSubmit, onCancel;
  std::function<void(const Vec2& step)> onMove;

  void OnEnabled() override;
  void OnPress(const PointerEvent& event) override;
  void OnRelease(const PointerEvent& event) override;
  void OnClick(const PointerEvent& event) override { Tell(onPointerClick, event); }
  void OnEnter(const PointerEvent& event) override { Tell(onPointerEnter, event); }
  void OnExit(const PointerEvent& event) override { Tell(onPointerExit, event); }
  void OnWheel(const PointerEvent& event) override { Tell(onScroll, event); }
  bool WantsWheel() const override { return static_cast<bool>(onScroll); }
  void OnSelect() override { Tell(onSelect); }
  void OnUpdateSelected() override { Tell(onUpdateSelected); }
  void OnDeselect() override { Tell(onDeselect); }
  void OnSubmit() override { Tell(onSubmit); }
  void OnCancel() override { Tell(onCancel); }
  void OnMove(const Vec2& step) override { Tell(onMove, step); }

 private:
  // Of a copy: the handler may assign another one or end this listener.
  template <class Handler, class... Args>
  static void Tell(Handler handler, Args&&... args) {
    if (handler) handler(args...);
  }
};

}  // namespace skip
