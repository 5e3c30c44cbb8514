#include "effects/screens/HandTurned.h"

#include "effects/scenery/Rotators.h"
#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<DragRotator> registeredTurn{"DragRotator",
                                                    {Field("speed", &DragRotator::speed)}};
static const Registered<MouseDragRotator> registeredMouse{
    "MouseDragRotator", {Field("speed", &MouseDragRotator::speed)}};
static const Registered<UIDragByPointer> registeredDrag{
    "UIDragByPointer", {Field("m_isPrecision", &UIDragByPointer::m_isPrecision)}};
static const Registered<HoleImage, Graphic> registeredHole{"HoleImage",
                                                           {Field("around", &HoleImage::around)}};

void DragRotator::Hold(bool held) {
  if (auto* model = object().GetBelow<Rotator>()) model->Cancel = !held;
}

void DragRotator::OnDrag(const PointerEvent& event) {
  auto* model = object().GetBelow<Rotator>();
  if (model)
    model->object().Rotate({0, -event.delta.x / static_cast<float>(engine().Width()) * speed, 0});
}

void MouseDragRotator::OnDrag(const PointerEvent& event) {
  object().Rotate({0, -event.delta.x * speed, 0});
}

// In the parent's own space.
Vec2 UIDragByPointer::PlaceOf(const PointerEvent& event) const {
  const Object* parent = object().Parent();
  const Rect* around = parent ? parent->GetRect() : nullptr;
  return around ? around->FromPixels(event.position) : event.position;
}

void UIDragByPointer::OnBeginDrag(const PointerEvent& event) {
  m_GrabOffset = m_isPrecision ? Vec2(object().LocalPosition()) - PlaceOf(event) : Vec2(0);
  OnDrag(event);
}

void UIDragByPointer::OnDrag(const PointerEvent& event) {
  Rect& rect = object().EnsureRect();
  const Vec2 way = PlaceOf(event) + m_GrabOffset - Vec2(object().LocalPosition());
  rect.SetAnchoredPosition(rect.AnchoredPosition() + way);
}

void HoleImage::Build(UiMesh& mesh) {
  const Box all = object().GetRect()->Local();
  Box hole{all.Center(), all.Center()};
  if (around) {
    const Box pixels = around->EnsureRect().Pixels();
    hole = {object().GetRect()->FromPixels(pixels.min), object().GetRect()->FromPixels(pixels.max)};
  }
  const auto add = [&](float left, float bottom, float right, float top) {
    if (right > left && top > bottom)
      mesh.Add({{left, bottom}, {right, top}}, Vec2(0), Vec2(1), GetColor());
  };
  add(all.min.x, hole.max.y, all.max.x, all.max.y);
  add(all.min.x, all.min.y, all.max.x, hole.min.y);
  add(all.min.x, hole.min.y, hole.min.x, hole.max.y);
  add(hole.max.x, hole.min.y, all.max.x, hole.max.y);
}

}  // namespace skip
