#pragma once

#include <functional>
#include <vector>

#include "engine/core/Object.h"
#include "engine/ui/Pointer.h"

namespace skip {

struct Touch;

// Leads each finger to the controls under it. Every finger has a press of its
// own, so two buttons can be held at once.
class Fingers {
 public:
  // The topmost thing at a place that takes touches.
  using Hit = std::function<Object*(const Vec2& position)>;
  explicit Fingers(Hit hit) : hit(std::move(hit)) {}

  void Take(const Touch& touch, float dragDistance);
  void Wheel(const Vec2& position, const Vec2& turned);
  // As a tap on it would.
  static void Click(Object& clicker);
  // All fingers let go without a click.
  void LetGo();

 private:
  struct Press {
    int finger;
    PointerEvent event;
    Ref<Object> presser, clicker, dragger, hovered;
    bool dragging = false, click = true;
  };
  void Begin(const Touch& touch, float dragDistance);
  void Move(Press& press, float dragDistance);
  void End(Press press, bool canceled);
  void Hover(Press& press, Object* over);
  void StartDrag(Press& press);
  bool BelongsToLastClick(const Vec2& position, float near) const;

  Hit hit;
  std::vector<Press> presses;
  struct {
    Ref<Object> clicker;
    Vec2 position{0};
    double time = -1;
  } lastClick;
};

}  // namespace skip
