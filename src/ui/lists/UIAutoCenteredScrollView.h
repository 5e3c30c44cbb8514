#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/ui/Pointer.h"

namespace skip {

class ScrollArea;

// A row without ends, for choosing one of a few things that stand side by side. Let go, it glides
// until the nearest cell stands in the middle, where it grows, and says which; what leaves one side
// comes in again on the other. Stands on a ScrollArea whose content holds the cells.
class UIAutoCenteredScrollView : public Component, public DragTaker, public WheelTaker {
 public:
  // Once the cells are there. From then on told once for each that has come to the middle.
  void ShowList(std::function<void(Object& cell, int index)> centered);
  void SetIndex(int index);  // glides there; behind the last one comes the first
  int TargetIndex() const { return targetIndex; }

  // --- authored
  float m_Spacing = 0;
  float m_SlideSpeed = 15;  // share of the way in a second
  float minSpeed = 50;      // units a second; slower, and it looks for its place
  float grown = 1.4f;       // how large the cell in the middle is

  void OnBeginDrag(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override {}
  void OnEndDrag(const PointerEvent&) override { m_IsDragging = false; }
  void OnWheel(const PointerEvent& event) override;  // one cell on, or back
  void OnFrame() override;

 private:
  float Middle() const;  // of what is in view, in the content
  float PlaceOf(int index, float near) const;
  void Glide();
  void HighlightCell(bool restore);
  void WrapCells();

  std::function<void(Object&, int)> m_CenteredCallback;
  Ref<ScrollArea> area;
  Ref<Object> highlighted;  // has grown
  int targetIndex = 0;
  float step = 0;    // from one cell to the next
  float turned = 0;  // of the wheel, less than a cell
  bool m_IsDragging = false, m_NeedRetarget = false, m_Arrived = false;
};

}  // namespace skip
