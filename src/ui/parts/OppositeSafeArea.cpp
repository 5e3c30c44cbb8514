/*
 * Stretches its object over the whole window by turning the window's corners into the parent's
 * units and setting offsets from the parent's box. It runs again at each late step, so it follows
 * a parent that moves.
 */
#include "ui/parts/OppositeSafeArea.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"

namespace skip {

static const Registered<OppositeSafeArea> registered{"OppositeSafeArea",
                                                     {Field("aspect", &OppositeSafeArea::aspect)}};

void OppositeSafeArea::Reach() {
  const Object* parent = object().Parent();
  const Rect* around = parent ? parent->GetRect() : nullptr;
  if (!around) return;
  // The parent may be in the middle of a move of its own.
  Box window{around->FromPixels(Vec2(0)),
             around->FromPixels(Vec2(engine().Width(), engine().Height()))};
  if (aspect > 0) {
    const Vec2 size = window.Size(), middle = window.Center();
    // The smallest size of this aspect that covers the window: 1000 by 2000 with aspect 1 becomes
    // 2000 by 2000.
    const Vec2 covering(std::max(size.x, size.y * aspect), std::max(size.y, size.x / aspect));
    window = {middle - covering * 0.5f, middle + covering * 0.5f};
  }
  const Box own = around->Local();
  Vec2 low = window.min - own.min, high = window.max - own.max;
  // Mirrored, the sides change places and signs: -50 and 30 become -30 and 50.
  if (Rect::Mirrored()) std::tie(low.x, high.x) = std::pair(-high.x, -low.x);
  Rect& rect = object().EnsureRect();
  if (glm::distance(rect.LowerLeftOffset(), low) + glm::distance(rect.UpperRightOffset(), high) >
      0.1f)
    rect.SetOffsets(low, high);
}

}  // namespace skip
