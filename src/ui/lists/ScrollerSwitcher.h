#pragma once

#include "engine/ui/ScrollArea.h"

namespace skip {

// Lets one drag, or the wheel, move a page and the list on it in turn: first the
// page leaves, then the list begins; on the way back the list comes to its top
// before the page returns. Lies between the list's scroll area and its rows.
class ScrollerSwitcher : public Component, public DragTaker, public WheelTaker {
 public:
  // --- authored
  Ref<ScrollArea> parent, child;

  void OnStarted() override { mCurrent = parent; }
  void OnBeginDrag(const PointerEvent& event) override { mCurrent->OnBeginDrag(event); }
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override { mCurrent->OnEndDrag(event); }
  bool Hold() override;
  void OnWheel(const PointerEvent& event) override;

 private:
  void HandOver(const PointerEvent& event);
  Ref<ScrollArea> mCurrent;  // it follows the finger
};

}  // namespace skip
