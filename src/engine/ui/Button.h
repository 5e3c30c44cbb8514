#pragma once

#include "engine/ui/Selectable.h"

namespace skip {

// Calls its listeners when it is clicked.
class Button : public Selectable, public ClickTaker {
 public:
  Listeners<> clicked;
  void OnClick(const PointerEvent&) override { clicked.Tell(); }
};

}  // namespace skip
