/*
 * Fits the outermost canvas to the window and ties canvases to the UI system while they are
 * enabled; Fit leaves one that lies below another as it is.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "engine/ui/UiSystem.h"

namespace skip {

struct Canvas::Authoring {
  static inline const Registered<Canvas> type{"Canvas", {Field("order", &Canvas::order)}};
};

void Canvas::SetOrder(int value) {
  order = value;
  Rect::NoteChange(object());
}

Canvas& Canvas::Top() {
  Canvas* top = this;
  for (Object* at = object().Parent(); at; at = at->Parent())
    if (auto* canvas = at->Get<Canvas>()) top = canvas;
  return *top;
}

void Canvas::OnCreated() { Fit(Vec2(engine().Width(), engine().Height())); }
void Canvas::OnEnabled() { engine().ui->Join(*this); }
void Canvas::OnDisabled() { engine().ui->Leave(*this); }

void Canvas::Fit(const Vec2& window) {
  if (&Top() != this) return;
  const Vec2 factors = window / Vec2(1080, 1920);
  // The smaller factor keeps the whole reference in view: a window of 1080 × 2400 gives 1 and
  // 1.25, so scale 1 and a height of 2400 units.
  scale = std::min(factors.x, factors.y);
  Rect& rect = object().EnsureRect();
  rect.SetAnchors(Vec2(0.5f), Vec2(0.5f));
  rect.SetPivot(Vec2(0.5f));
  rect.SetAnchoredPosition(window * 0.5f);
  rect.SetSizeDelta(window / scale);
  object().SetLocalScale(scale);
}

}  // namespace skip
