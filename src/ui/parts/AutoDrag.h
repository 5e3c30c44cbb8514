#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Pointer.h"

namespace skip {

// Follows the finger. Let go, it stays where it is, or as near as its area allows.
class AutoDrag : public Component, public DragTaker {
 public:
  Ref<Object> MaxSizeTransform;  // the area; none: anywhere

  void OnBeginDrag(const PointerEvent&) override {}
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent&) override;
};

}  // namespace skip
