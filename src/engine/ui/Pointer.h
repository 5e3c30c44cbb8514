#pragma once

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace skip {

class Object;

// What one finger does, or the mouse. Positions are pixels, origin bottom left.
struct PointerEvent {
  int finger = 0;
  Vec2 position{0};
  Vec2 pressedAt{0};    // where this press began
  Vec2 delta{0};        // since the last event of this finger
  Vec2 wheel{0};        // how far the mouse wheel turned
  Ref<Object> touched;  // the topmost thing under the finger
};

// A component that wants to hear of fingers derives from the kinds it takes. An
// event goes to the topmost graphic under the finger and from there upward to
// the nearest object that takes its kind; all components of that object that
// take it are called, in their order.

// The release goes to what took the press, wherever it happens.
class PressTaker {
 public:
  virtual ~PressTaker() = default;
  virtual void OnPress(const PointerEvent& event) = 0;
  virtual void OnRelease(const PointerEvent& event) = 0;
};

// A press and a release on the same taker, without a drag between them.
class ClickTaker {
 public:
  virtual ~ClickTaker() = default;
  virtual void OnClick(const PointerEvent& event) = 0;
};

class DragTaker {
 public:
  virtual ~DragTaker() = default;
  virtual void OnBeginDrag(const PointerEvent& event) = 0;
  virtual void OnDrag(const PointerEvent& event) = 0;
  virtual void OnEndDrag(const PointerEvent& event) = 0;
  // Follows the finger from the first pixel on, not only once it has clearly moved.
  virtual bool DragsAtOnce() const { return false; }
  // A finger has come down on it. True where it was moving and is held now: such a
  // touch is for it alone, and no click.
  virtual bool Hold() { return false; }
};

// A drag that began anywhere was let go above this.
class DropTaker {
 public:
  virtual ~DropTaker() = default;
  virtual void OnDrop(const PointerEvent& event) = 0;
};

// A pressed finger comes over this and goes away again.
class HoverTaker {
 public:
  virtual ~HoverTaker() = default;
  virtual void OnEnter(const PointerEvent& event) = 0;
  virtual void OnExit(const PointerEvent& event) = 0;
};

class WheelTaker {
 public:
  virtual ~WheelTaker() = default;
  virtual void OnWheel(const PointerEvent& event) = 0;
  // False lets the wheel reach what lies around, such as the list a button stands on.
  virtual bool WantsWheel() const { return true; }
};

// The one control that was touched last and that keys go to, unless it is a text field,
// which reads them itself.
class SelectTaker {
 public:
  virtual ~SelectTaker() = default;
  virtual void OnSelect() {}
  virtual void OnUpdateSelected() {}  // in each frame
  virtual void OnDeselect() {}
  virtual void OnSubmit() {}           // Return
  virtual void OnCancel() {}           // Escape
  virtual void OnMove(const Vec2&) {}  // an arrow: one step that way
};

// A component that decides whether touches reach its object and all below it.
class HitFilter {
 public:
  virtual ~HitFilter() = default;
  virtual bool LetsThrough(const Vec2& position) const = 0;
};

}  // namespace skip
