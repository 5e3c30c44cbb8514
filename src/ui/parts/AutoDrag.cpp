/*
 * Moves an object by the pointer's steps and, when let go, pushes it back inside MaxSizeTransform
 * if that is set.
 */
#include "ui/parts/AutoDrag.h"

#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"

namespace skip {

static const Registered<AutoDrag> registered{
    "AutoDrag", {Field("MaxSizeTransform", &AutoDrag::MaxSizeTransform)}};

namespace {
// By so many pixels.
void Move(Rect& rect, const Vec2& way) {
  // The difference of two converted points keeps the step and drops the offset of the origin.
  const Vec2 own = rect.FromPixels(way) - rect.FromPixels(Vec2(0));
  rect.SetAnchoredPosition(rect.AnchoredPosition() +
                           Vec2(Rect::Mirrored() ? -own.x : own.x, own.y));
}
}  // namespace

void AutoDrag::OnDrag(const PointerEvent& event) { Move(object().EnsureRect(), event.delta); }

void AutoDrag::OnEndDrag(const PointerEvent&) {
  if (!MaxSizeTransform) return;
  Rect& rect = object().EnsureRect();
  const Box area = MaxSizeTransform->EnsureRect().Pixels(), own = rect.Pixels();
  // An object from 90 to 120 in an area from 0 to 100 gets 0 + -20.
  Move(rect, glm::max(area.min - own.min, Vec2(0)) + glm::min(area.max - own.max, Vec2(0)));
}

}  // namespace skip
