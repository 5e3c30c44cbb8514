/*
 * Counts clicks and times presses in OnFrame, which alone tells the listeners. A press past its
 * duration sets pressFired, and that swallows the click of its release.
 */
#include "ui/parts/LongPressButton.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<LongPressButton> registered{
    "LongPressButton",
    {Field("pressDurationTime", &LongPressButton::pressDurationTime),
     Field("doubleClickIntervalTime", &LongPressButton::doubleClickIntervalTime),
     Field("responseOnceByPress", &LongPressButton::responseOnceByPress)}};

void LongPressButton::OnPress(const PointerEvent&) {
  pressing = true;
  pressTime = 0;
}

// The release of a long press is no click.
void LongPressButton::OnClick(const PointerEvent&) {
  if (!std::exchange(pressFired, false)) ++clickCount;
}

void LongPressButton::OnFrame() {
  const float elapsed = engine().clock.FrameTime();
  // Without responseOnceByPress, onPress is told in each further frame of the press.
  if (pressing && !(responseOnceByPress && pressFired)) {
    pressTime += elapsed;
    if (pressTime > pressDurationTime) {
      pressFired = true;
      onPress.Tell();
    }
  }
  if (clickCount == 0) return;
  clickTime += elapsed;
  // Timed from the first click: with 0.5, clicks at 0 and 0.3 seconds are told as a double click
  // at about 0.5.
  if (clickTime < doubleClickIntervalTime) return;
  clickTime = 0;
  (std::exchange(clickCount, 0) == 1 ? onClick : onDoubleClick).Tell();
}

}  // namespace skip
