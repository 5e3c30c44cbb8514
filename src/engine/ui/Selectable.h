#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace skip {

// What all controls share: they darken a little under the finger and become the
// selected one.
class Selectable : public Component, public PressTaker, public SelectTaker {
 public:
  void OnDisabled() override;
  void OnPress(const PointerEvent& event) override;
  void OnRelease(const PointerEvent& event) override;

  bool escape = false;  // Escape clicks it, too: the way out of a screen

 protected:
  struct Authoring;

 private:
  void SetPressed(bool now);
  bool pressed = false;
  Ref<Graphic> look;  // darkens; none: the graphic of this object
  float give = 1;     // its size under the finger; then it springs back
  Ref<Object> body;   // gives way; none: this object
};

}  // namespace skip
