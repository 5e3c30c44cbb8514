/*
 * Splits one drag between two scroll areas. Each event goes to mCurrent first; OnDrag() then
 * checks, from the direction and the positions, whether the other area is to take over, and
 * HandOver() makes the change. The wheel is sent by position alone and leaves mCurrent as it is.
 */
#include "ui/lists/ScrollerSwitcher.h"

#include "engine/core/Registered.h"

namespace skip {

static const Registered<ScrollerSwitcher> registered{
    "ScrollerSwitcher",
    {Field("parent", &ScrollerSwitcher::parent), Field("child", &ScrollerSwitcher::child)}};

namespace {

constexpr float kNearlyGone = 0.01f;  // of the page's way

// All of a short list is in view, so it has nothing to come back from.
bool IsAtTop(const ScrollArea& list) {
  return list.Position(1) >= 1 ||
         list.Content()->GetRect()->Height() <= list.Viewport().GetRect()->Height();
}

}  // namespace

void ScrollerSwitcher::OnDrag(const PointerEvent& event) {
  mCurrent->OnDrag(event);
  const bool page = mCurrent == parent, down = event.delta.y < 0;
  if (down && page && !IsAtTop(*child)) {
    HandOver(event);
  } else if (down && !page && IsAtTop(*child)) {
    HandOver(event);
    child->SetPosition(1, 1);
  } else if (!down && page && parent->Position(1) <= 0) {
    HandOver(event);
    parent->SetPosition(1, 0);
  } else if (!down && !page && parent->Position(1) > kNearlyGone) {
    HandOver(event);
  }
}

void ScrollerSwitcher::HandOver(const PointerEvent& event) {
  // The drag ends on one area before it begins on the next, and Stop() keeps the old one from
  // gliding on.
  mCurrent->OnEndDrag(event);
  mCurrent->Stop();
  mCurrent = mCurrent == parent ? child : parent;
  mCurrent->OnBeginDrag(event);
}

void ScrollerSwitcher::OnWheel(const PointerEvent& event) {
  const bool page = event.wheel.y > 0 ? IsAtTop(*child) : parent->Position(1) > kNearlyGone;
  (page ? parent : child)->OnWheel(event);
}

bool ScrollerSwitcher::Hold() {
  // Both are called first, since || alone would skip the list once the page answers true.
  const bool page = parent->Hold(), list = child->Hold();
  return page || list;
}

}  // namespace skip
