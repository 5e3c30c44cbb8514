#pragma once

#include "engine/core/Math.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace skip {

// Things that a finger turns or moves on a screen.

// Turns what lies below its object with the finger; while it is held, the
// model's own turning rests.
class DragRotator : public Component, public DragTaker {
 public:
  float speed = 180;  // degrees for a drag as far as a song's road is wide
  void OnBeginDrag(const PointerEvent&) override { SetHeld(true); }
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent&) override { SetHeld(false); }

 private:
  void SetHeld(bool held);
};

// Turns its own object by half a degree a pixel.
class MouseDragRotator : public Component, public DragTaker {
 public:
  float speed = 0.5f;
  void OnBeginDrag(const PointerEvent&) override {}
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent&) override {}
};

// Follows the finger over the screen: by the place where it was taken, or with
// its pivot under the finger.
class UIDragByPointer : public Component, public DragTaker {
 public:
  bool m_isPrecision = true;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override { OnDrag(event); }

 private:
  Vec2 PlaceOf(const PointerEvent& event) const;
  Vec2 m_GrabOffset{0};
};

// A shade over a screen that leaves one thing bright: the rectangle of "around"
// is cut out of it, with a soft edge. Touches go through.
class HoleImage : public Graphic {
 public:
  Ref<Object> around;
  float edge = 0;  // units

 protected:
  void Build(UiMesh& mesh) override;
};

}  // namespace skip
