#pragma once

#include "engine/core/Component.h"
#include "engine/core/Listeners.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

namespace skip {

// A window onto content that is larger than itself. A finger pulls the content,
// which glides on when let go and springs back from beyond its ends.
class ScrollArea : public Component, public DragTaker, public WheelTaker {
 public:
  Object* Content() const { return content.Get(); }
  // What the content shows through.
  Object& Viewport() const { return object(); }

  // Vertical: 1 is the top, 0 the bottom; horizontal: 0 is where one begins to read, 1 the end.
  // Beyond these while pulled past an end; 0 or 1 when all the content is in view.
  Vec2 Position() const { return {Position(0), Position(1)}; }
  float Position(int axis) const;
  void SetPosition(int axis, float position);
  // The content has moved, whoever moved it; told once a frame.
  Listeners<const Vec2&> moved;

  Vec2 velocity{0};  // of the content, units a second
  void Stop() { velocity = Vec2(wheelLeft = 0); }

  bool horizontal = false, vertical = true;
  bool glide = true;   // goes on when let go
  bool spring = true;  // can be pulled past its ends

  void OnEnabled() override;
  void OnDisabled() override;
  // Others may hand on a finger's drag that began with them.
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  bool Hold() override;
  void OnWheel(const PointerEvent& event) override;

 private:
  friend class UiSystem;
  struct Authoring;
  void Step(float elapsed);
  void FollowWheel(float elapsed);
  float NextPlace(int axis, float place, float elapsed);
  Box Frame() const;   // of the viewport, in the viewport's own space
  Box Inside() const;  // of the content, in the same space
  Vec2 PlaceOf(const PointerEvent& event) const;
  // How far the content would have to move back to its place within the ends.
  float Overshoot(int axis, float moveBy) const;
  bool Scrolls(int axis) const { return axis == 0 ? horizontal : vertical; }

  Ref<Object> content;
  bool dragging = false;
  int finger = -1;
  Vec2 grabbedAt{0};    // where the finger is on the viewport, and
  Vec2 contentAt{0};    // where the content was then
  Vec2 before{0};       // the content's place in the last frame
  float wheelLeft = 0;  // what the wheel asked for and has not come yet
  Vec2 toldPosition{0}, toldPlace{0};
};

}  // namespace skip
