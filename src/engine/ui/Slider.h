#pragma once

#include "engine/ui/Selectable.h"

namespace skip {

// A value between two ends, set by a finger or by code; a new value tells the
// listeners, the present one does not.
class Slider : public Selectable, public ClickTaker, public DragTaker {
 public:
  float Value() const { return value; }
  void SetValue(float wanted);
  Listeners<float> changed;

  void OnCreated() override;
  void OnPress(const PointerEvent& event) override;
  void OnClick(const PointerEvent&) override {}  // so that no row around it takes the click
  void OnBeginDrag(const PointerEvent&) override {}
  void OnDrag(const PointerEvent& event) override { Follow(event.position); }
  void OnEndDrag(const PointerEvent&) override {}
  bool DragsAtOnce() const override { return true; }

 private:
  struct Authoring;
  void Follow(const Vec2& position);
  void Show();

  float min = 0, max = 1, value = 0;
  bool whole = false;     // whole numbers only
  bool readOnly = false;  // shows progress; touches go through it
  Ref<Object> fill;       // reaches from the start to the value
  Ref<Object> handle;     // stands at the value
};

}  // namespace skip
