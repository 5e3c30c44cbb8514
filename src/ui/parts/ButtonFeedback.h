#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Pointer.h"

// How buttons feel. These stand beside whatever takes the click.

namespace skip {

// Shrinks under a click and comes back.
class ButtonAnimat : public Component, public ClickTaker {
 public:
  void OnCreated() override;
  void OnClick(const PointerEvent&) override;

 private:
  Vec3 rest{1};
};

// Stands before the button in a template: the answer to a click may close the screen.
class ButtonSound : public Component, public ClickTaker {
 public:
  void OnClick(const PointerEvent&) override;
};

}  // namespace skip
