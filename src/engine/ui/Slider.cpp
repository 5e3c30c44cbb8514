/*
 * Keeps a value between min and max and shows it through the anchors of a fill and a handle.
 * Follow turns a touched place into a share of the width and hands the value to SetValue, which
 * calls Show and tells listeners if the value has changed.
 */
#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"

namespace skip {

struct Slider::Authoring {
  static inline const Registered<Slider, Selectable> type{"Slider",
                                                          {
                                                              Field("min", &Slider::min),
                                                              Field("max", &Slider::max),
                                                              Field("value", &Slider::value),
                                                              Field("whole", &Slider::whole),
                                                              Field("readOnly", &Slider::readOnly),
                                                              Field("fill", &Slider::fill),
                                                              Field("handle", &Slider::handle),
                                                          }};
};

void Slider::OnCreated() {
  Show();
  if (!readOnly) return;
  std::vector<Graphic*> graphics;
  // Inactive graphics are included, so that they take no touches when they are activated later.
  object().CollectBelow(graphics, /*includeInactive=*/true);
  for (Graphic* graphic : graphics) graphic->hit = false;
}

void Slider::SetValue(float wanted) {
  if (whole) wanted = std::nearbyint(wanted);
  // Anything not finite becomes min, as clamp would let NaN through; an empty range gives min,
  // too.
  wanted = max > min ? std::clamp(std::isfinite(wanted) ? wanted : min, min, max) : min;
  if (wanted == value) return;
  value = wanted;
  Show();
  changed.Tell(value);
}

void Slider::OnPress(const PointerEvent& event) {
  Selectable::OnPress(event);
  Follow(event.position);
}

void Slider::Follow(const Vec2& position) {
  const Rect* rect = object().GetRect();
  if (readOnly || !rect) return;
  const Box box = rect->Local();
  if (box.Size().x <= 0) return;
  const float share = Clamp01((rect->FromPixels(position).x - box.min.x) / box.Size().x);
  // Boxes are as seen, so the share is turned round when mirrored: in a box from -100 to 100, x =
  // 50 gives 0.75 of the range, mirrored 0.25.
  SetValue(min + (max - min) * (Rect::Mirrored() ? 1 - share : share));
}

void Slider::Show() {
  const float share = max > min ? Clamp01((value - min) / (max - min)) : 0;
  if (fill) {
    Rect& rect = fill->EnsureRect();
    // Only the anchors across change; mirroring is left to the rectangle.
    rect.SetAnchors({0, rect.AnchorMin().y}, {share, rect.AnchorMax().y});
  }
  if (handle) {
    Rect& rect = handle->EnsureRect();
    rect.SetAnchors({share, rect.AnchorMin().y}, {share, rect.AnchorMax().y});
  }
}

}  // namespace skip
