// How a list is pulled past its ends, to ask for more there.

#include <algorithm>

#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "ui/lists/InfiniteScroll.h"
#include "ui/text/LocalizationText.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// Runs on each move while OnPull is set. `armed` is worked out anew each time, so drawing back
// before letting go calls the pull off.
void InfiniteScroll::UpdatePull() {
  armed.reset();
  const float offset = CurrentPosition();
  const float hidden = Content().Size()[Axis()] - area->Viewport().GetRect()->Size()[Axis()];
  // How far the list is past its start and past its end: with 1400 hidden, an offset of 1490 is 90
  // past the end. A list that fits counts as 0 hidden, so any offset above 0 is past its end.
  const float pulled[] = {-offset, offset - std::max(hidden, 0.0f)};
  const Direction ends[] = {Type == 0 ? Direction::Top : Direction::Left,
                            Type == 0 ? Direction::Bottom : Direction::Right};
  const bool wanted[] = {Type == 0 ? IsPullTop : IsPullLeft,
                         Type == 0 ? IsPullBottom : IsPullRight};
  for (int end = 0; end < 2; ++end) {
    const bool shown = wanted[end] && pulled[end] > LabelOffset;
    // With the default 85 and 1.5 the words show beyond 85 units, and letting go counts beyond
    // 127.5.
    const bool deep = shown && pulled[end] > LabelOffset * PullValue;
    if (deep) armed = ends[end];
    ShowPull(end, shown, deep);
  }
}

void InfiniteScroll::ShowPull(int end, bool shown, bool deep) {
  Ref<Object>& label = labels[end];
  if (!label && !shown) return;
  if (!label) {
    label = &UIWidget::Copy("parts/PullLabel", &area->Viewport());
    // A band along the edge, in the room that the pull has made.
    Rect& rect = label->EnsureRect();
    // The edge as an anchor: vertically the start is 1, the top; horizontally it is 0, the left.
    const auto far = static_cast<float>(Type == 0 ? 1 - end : end);
    rect.SetPivot(Type == 0 ? Vec2(0.5f, far) : Vec2(far, 0.5f));
    rect.SetAnchors(Type == 0 ? Vec2(0, far) : Vec2(far, 0),
                    Type == 0 ? Vec2(1, far) : Vec2(far, 1));
    rect.SetSizeDelta(Type == 0 ? Vec2(0, LabelOffset) : Vec2(2 * LabelOffset, 0));
    rect.SetAnchoredPosition(Vec2(0));
  }
  label->SetActive(shown);
  if (shown) label->Get<LocalizationText>()->ChangeKey((deep ? ReleaseLabel : PullLabel).at(end));
}

void InfiniteScroll::OnDrop(const PointerEvent&) {
  // Taking `armed` out means that one pull is told only once.
  if (const auto end = std::exchange(armed, std::nullopt); end && OnPull) OnPull(*end);
}

}  // namespace skip
