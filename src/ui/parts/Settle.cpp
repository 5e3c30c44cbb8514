/*
 * Sets the part unseen and `from` away at once, then brings both back after the delay.
 */
#include "ui/parts/Settle.h"

#include "engine/core/Object.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "engine/ui/UiTweens.h"

namespace skip {

void Settle(Object& part, const Vec2& from, float delay) {
  constexpr float kLength = 0.3f;
  auto& group = part.Ensure<AlphaGroup>();
  group.alpha = 0;
  FadeTo(group, 1, kLength).Delay(delay);
  // Read before the shift: from (10, 20) with `from` (0, -50) it starts at (10, -30).
  const Vec2 place = part.GetRect()->AnchoredPosition();
  part.GetRect()->SetAnchoredPosition(place + from);
  SlideTo(part, place, kLength).Delay(delay).In(Ease::OutBack);
}

}  // namespace skip
