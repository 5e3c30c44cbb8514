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
                             public SelectTaker {
 public:
  // That of the object, added when it has none.
  static EventTriggerListener& Get(Object& control);

  std::function<void(const PointerEvent&)> onPointerClick, onPointerDown, onPointerUp;
  std::function<void()> onSubmit;  // the key Return, while the control is the selected one

  void OnPress(const PointerEvent& event) override { Tell(onPointerDown, event); }
  void OnRelease(const PointerEvent& event) override { Tell(onPointerUp, event); }
  void OnClick(const PointerEvent& event) override { Tell(onPointerClick, event); }
  void OnSubmit() override { Tell(onSubmit); }

 private:
  // Of a copy: the handler may assign another one or end this listener.
  template <class Handler, class... Args>
  static void Tell(Handler handler, const Args&... args) {
    if (handler) handler(args...);
  }
};

}  // namespace skip
