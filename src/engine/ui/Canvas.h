#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// A layer of screens over the whole window, laid out in units of the 1080 × 1920
// reference, all of which is in view; higher orders are drawn later. Below another canvas it only
// lifts its object: its order counts from the one of that canvas.
class Canvas : public Component {
 public:
  int Order() const { return order; }
  void SetOrder(int value);

  // The canvas that fills the window, this one or the one around it.
  Canvas& Top();
  // Pixels of a unit.
  float Scale() const { return scale; }

  void OnCreated() override;  // before what lies on it, which may measure itself there
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class UiSystem;
  struct Authoring;
  void Fit(const Vec2& window);

  int order = 0;
  float scale = 1;
};

}  // namespace skip
