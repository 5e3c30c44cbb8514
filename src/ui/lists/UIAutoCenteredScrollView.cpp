/*
 * Makes an endless row of a few cells by moving them to wherever the middle of the view is.
 * ShowList() has to come first: until it finds a cell, step is 0 and SetIndex(), OnWheel() and
 * OnFrame() do nothing. After a drag OnFrame() waits for the area to slow down, then Glide() picks
 * the nearest cell, takes over the movement and calls back once on arrival. SetIndex(), which the
 * wheel uses too, names the target itself.
 */
#include "ui/lists/UIAutoCenteredScrollView.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/ui/ScrollArea.h"
#include "shell/util/MathUtil.h"
#include "shell/util/TransformUtil.h"

namespace skip {

static const Registered<UIAutoCenteredScrollView> registered{
    "UIAutoCenteredScrollView",
    {Field("spacing", &UIAutoCenteredScrollView::m_Spacing),
     Field("slideSpeed", &UIAutoCenteredScrollView::m_SlideSpeed),
     Field("minSpeed", &UIAutoCenteredScrollView::minSpeed),
     Field("grown", &UIAutoCenteredScrollView::grown)}};

namespace {
constexpr float kEndless = 200000;  // nobody drags so far in one evening
constexpr float kGrows = 0.2f;      // seconds
}  // namespace

void UIAutoCenteredScrollView::ShowList(std::function<void(Object&, int)> centered) {
  m_CenteredCallback = std::move(centered);
  area = object().Get<ScrollArea>();
  Object& content = *area->Content();
  step = 0;
  if (content.ChildCount() == 0) return;
  step = content.Child(0).EnsureRect().Width() + m_Spacing;
  for (Object* cell : content.Children()) {
    Rect& place = cell->EnsureRect();
    place.SetAnchors({0, 0.5f}, {0, 0.5f});
    place.SetPivot({0.5f, 0});  // it grows upwards
    place.SetAnchoredPosition({0, -place.Height() / 2});
  }
  Rect& rect = content.EnsureRect();
  rect.SetSize({kEndless, rect.Height()});
  // Starts halfway along the content, which leaves 100000 units either way.
  TransformUtil::SetAnchoredPosX(rect, -kEndless / 2);
  WrapCells();
  // Brings the old index into the new number of cells and clears m_Arrived, so the callback comes
  // for this list too.
  SetIndex(targetIndex);
}

void UIAutoCenteredScrollView::SetIndex(int index) {
  if (step <= 0) return;
  HighlightCell(true);
  targetIndex = MathUtil::Mod(index, area->Content()->ChildCount());
  m_Arrived = m_NeedRetarget = false;
}

void UIAutoCenteredScrollView::OnBeginDrag(const PointerEvent&) {
  HighlightCell(true);
  m_IsDragging = m_NeedRetarget = true;
  m_Arrived = false;
}

void UIAutoCenteredScrollView::OnWheel(const PointerEvent& event) {
  if (step <= 0) return;
  const float right = Rect::Mirrored() ? -event.wheel.x : event.wheel.x;
  turned += event.wheel.y != 0 ? -event.wheel.y : right;
  const int cells = static_cast<int>(turned);
  if (cells == 0) return;
  // Fractions are kept: three turns of 0.4 make 1.2, which moves one cell and leaves 0.2.
  turned -= static_cast<float>(cells);
  SetIndex(targetIndex + cells);
}

void UIAutoCenteredScrollView::HighlightCell(bool restore) {
  // Remembered by itself, since targetIndex may have changed by the time this cell has to shrink.
  if (!restore) highlighted = &area->Content()->Child(targetIndex);
  if (grown == 1 || !highlighted) return;
  engine().tweens->KillAll(*highlighted);
  ScaleTo(*highlighted, restore ? 1 : grown, kGrows).In(Ease::OutQuad);
}

float UIAutoCenteredScrollView::Middle() const {
  return object().EnsureRect().Width() / 2 - area->Content()->EnsureRect().AnchoredPosition().x;
}

// Where the cell stands that often: the place next to `near`.
float UIAutoCenteredScrollView::PlaceOf(int index, float near) const {
  // With a step of 100 and 5 cells the row repeats every 500: cell 1 near 1180 stands at 100 +
  // round(1080 / 500) * 500 = 1100.
  const float round = step * static_cast<float>(area->Content()->ChildCount());
  const float first = step * static_cast<float>(index);
  return first + std::round((near - first) / round) * round;
}

void UIAutoCenteredScrollView::OnFrame() {
  if (step <= 0) return;
  if (!m_IsDragging && std::abs(area->velocity.x) < minSpeed) Glide();
  WrapCells();
}

void UIAutoCenteredScrollView::Glide() {
  const float middle = Middle();
  if (std::exchange(m_NeedRetarget, false)) {
    targetIndex = 0;  // of two that are as near, the first
    for (int i = 1; i < area->Content()->ChildCount(); ++i)
      if (std::abs(PlaceOf(i, middle) - middle) < std::abs(PlaceOf(targetIndex, middle) - middle))
        targetIndex = i;
  }
  // The area's own speed would work against the steps below.
  area->Stop();
  if (m_Arrived) return;

  const float way = PlaceOf(targetIndex, middle) - middle;
  m_Arrived = std::abs(way) < 1;
  // A frame of 0.02 s at speed 15 covers 0.3 of the way that is left. Within one unit the rest is
  // taken at once, as shares alone would only creep closer.
  const float share = m_Arrived ? 1 : Clamp01(engine().clock.FrameTime() * m_SlideSpeed);
  Rect& content = area->Content()->EnsureRect();
  content.SetAnchoredPosition(content.AnchoredPosition() - Vec2(way * share, 0));
  if (!m_Arrived) return;
  HighlightCell(false);
  // Of a copy: it may show other cells, with another one.
  if (const auto centered = m_CenteredCallback)
    centered(area->Content()->Child(targetIndex), targetIndex);
}

void UIAutoCenteredScrollView::WrapCells() {
  const float middle = Middle();
  for (int i = 0; i < area->Content()->ChildCount(); ++i) {
    Rect& cell = area->Content()->Child(i).EnsureRect();
    const Vec2 place(PlaceOf(i, middle), cell.AnchoredPosition().y);
    if (cell.AnchoredPosition() != place) cell.SetAnchoredPosition(place);
  }
}

}  // namespace skip
