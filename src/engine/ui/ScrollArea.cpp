/*
 * Moves content behind a viewport by finger, wheel, glide and spring. A drag places the content at
 * once, while the wheel just adds to a remainder; Step then plays out that remainder, the glide
 * and the spring, measures the speed of a dragging finger and tells listeners. Ends are judged by
 * Overshoot, in the viewport's space with mirroring undone, so that its results can be added to
 * anchored positions.
 */
#include "engine/ui/ScrollArea.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/UiSystem.h"

namespace skip {

struct ScrollArea::Authoring {
  static inline const Registered<ScrollArea> type{"ScrollArea",
                                                  {
                                                      Field("content", &ScrollArea::content),
                                                      Field("horizontal", &ScrollArea::horizontal),
                                                      Field("vertical", &ScrollArea::vertical),
                                                      Field("glide", &ScrollArea::glide),
                                                      Field("spring", &ScrollArea::spring),
                                                  }};
};

namespace {

constexpr float kGlideLeft = 0.135f;  // share of the speed that is left after a second
constexpr float kSpringTime = 0.1f;
constexpr float kSlowest = 1;      // units a second; below it stands
constexpr float kTooFast = 400;    // units a second; below it one can aim at what it holds
constexpr float kWheelStep = 120;  // units
constexpr float kWheelRate = 16;   // share of what is left that comes, a second

// Beyond an end the content follows the finger less and less, and never by a whole view.
float Stretched(float beyond, float view) {
  // In a view of 1000, a pull of 100 past the end shows as about 52, one of 1000 as about 355. An
  // empty view gives 0 instead of dividing by it.
  return view > 0
             ? (1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view * (beyond < 0 ? -1.0f : 1.0f)
             : 0;
}

// As if all were read from left to right, which is how places of rectangles are kept.
Vec2 Unmirrored(const Vec2& seen) { return {Rect::Mirrored() ? -seen.x : seen.x, seen.y}; }
Box Unmirrored(const Box& seen) {
  // Negating x swaps left and right, so the corners are sorted again.
  const Vec2 one = Unmirrored(seen.min), other = Unmirrored(seen.max);
  return {glm::min(one, other), glm::max(one, other)};
}

// Takes away what adding up has left, so that an end is exactly an end.
float Tidy(float place) { return std::round(place * 256) / 256; }

}  // namespace

void ScrollArea::OnEnabled() {
  engine().ui->Join(*this);
  // Starts from where the content stands, so that enabling is not itself told as a move.
  if (content) before = toldPlace = content->EnsureRect().AnchoredPosition();
  toldPosition = Position();
}

void ScrollArea::OnDisabled() {
  engine().ui->Leave(*this);
  dragging = false;
  Stop();
}

Box ScrollArea::Frame() const { return Unmirrored(Viewport().EnsureRect().Local()); }

Box ScrollArea::Inside() const {
  // Local settles the rectangle, and that writes the local position read below.
  const Box box = content->EnsureRect().Local();
  const Vec2 scale(content->LocalScale());
  const Vec2 place(content->LocalPosition());
  if (content->Parent() == &Viewport())
    return Unmirrored(Box{place + box.min * scale, place + box.max * scale});
  const Mat4 way = glm::inverse(Viewport().WorldMatrix()) * content->WorldMatrix();
  return Unmirrored(Box{Vec2(way * Vec4(box.min, 0, 1)), Vec2(way * Vec4(box.max, 0, 1))});
}

Vec2 ScrollArea::PlaceOf(const PointerEvent& event) const {
  return Unmirrored(Viewport().GetRect()->FromPixels(event.position));
}

float ScrollArea::Overshoot(int axis, float moveBy) const {
  const Box frame = Frame(), inside = Inside();
  const float low = inside.min[axis] + moveBy, high = inside.max[axis] + moveBy;
  // Content smaller than the view rests at the start: the left, or the top.
  const float lowGap = frame.min[axis] - low, highGap = frame.max[axis] - high;
  const bool startIsLow = axis == 0;
  if (inside.Size()[axis] <= frame.Size()[axis]) return startIsLow ? lowGap : highGap;
  // The result is what must be added to the move. With a frame of 0 to 100 and content of 0 to
  // 300, moving by 20 gives -20, moving by -220 gives 20, and anything between the ends gives 0.
  return lowGap < 0 ? lowGap : highGap > 0 ? highGap : 0;
}

float ScrollArea::Position(int axis) const {
  if (!content) return 0;
  const Box frame = Frame(), inside = Inside();
  const float hidden = inside.Size()[axis] - frame.Size()[axis];
  // Nothing is hidden, so there is nothing to divide by; smaller content at rest gives 0 on both
  // axes.
  if (hidden <= 0.01f) return frame.min[axis] > inside.min[axis] ? 1 : 0;
  return (frame.min[axis] - inside.min[axis]) / hidden;
}

void ScrollArea::SetPosition(int axis, float position) {
  if (!content) return;
  const Box frame = Frame(), inside = Inside();
  const float hidden = std::max(0.0f, inside.Size()[axis] - frame.Size()[axis]);
  // Position 1 with 200 hidden puts the content's lower edge 200 below the frame's, so that the
  // upper edges meet. Positions outside 0 to 1 are not clamped.
  const float move = frame.min[axis] - position * hidden - inside.min[axis];
  if (std::abs(move) < 0.01f) return;
  Rect& rect = content->EnsureRect();
  Vec2 place = rect.AnchoredPosition();
  place[axis] = Tidy(place[axis] + move);
  rect.SetAnchoredPosition(place);
  velocity[axis] = 0;
}

void ScrollArea::OnBeginDrag(const PointerEvent& event) {
  if (!content) return;
  dragging = true;
  finger = event.finger;
  grabbedAt = PlaceOf(event);
  contentAt = content->EnsureRect().AnchoredPosition();
}

void ScrollArea::OnDrag(const PointerEvent& event) {
  if (!dragging || event.finger != finger || !content) return;
  Rect& rect = content->EnsureRect();
  const Vec2 view = Frame().Size();
  // Counted from where the drag began, not from the last event, so the resistance past an end does
  // not add up.
  Vec2 wanted = contentAt + PlaceOf(event) - grabbedAt;
  Vec2 place = rect.AnchoredPosition();
  for (int axis = 0; axis < 2; ++axis) {
    if (!Scrolls(axis)) continue;
    // Overshoot starts from where the content stands now, hence the difference.
    const float back = Overshoot(axis, wanted[axis] - place[axis]);
    wanted[axis] += back;
    // Here wanted lies exactly at the end, and back points inward. With the end at 0, a view of
    // 1000 and a pull to 100, back is -100 and the content comes to stand at about 52.
    if (spring && back != 0) wanted[axis] -= Stretched(back, view[axis]);
    place[axis] = wanted[axis];
  }
  rect.SetAnchoredPosition(place);
}

void ScrollArea::OnEndDrag(const PointerEvent& event) {
  if (event.finger == finger) dragging = false;
}

bool ScrollArea::Hold() {
  // Taken before Stop clears both speeds. The wheel's remainder moves at 16 times its length a
  // second, so more than 25 units left count as fast.
  const bool fast = std::max(glm::length(velocity), kWheelRate * std::abs(wheelLeft)) > kTooFast;
  Stop();
  return fast;
}

void ScrollArea::OnWheel(const PointerEvent& event) {
  // Up shows what lies above, left what lies to the left.
  const float turned = event.wheel.y != 0 ? event.wheel.y : -Unmirrored(event.wheel).x;
  velocity = Vec2(0);
  // Turns add up. One step up moves vertical content by -120, down, and horizontal content by 120,
  // to the right.
  wheelLeft += turned * kWheelStep * (vertical ? -1.0f : 1.0f);
}

void ScrollArea::FollowWheel(float elapsed) {
  const int axis = vertical ? 1 : 0;
  // The share depends on time, not on the frame rate: at 60 frames a second about 28 of 120 units
  // come in the first. A rest below one unit comes whole, so that the remainder reaches exactly 0.
  const float step = std::abs(wheelLeft) < kSlowest
                         ? wheelLeft
                         : wheelLeft * (1 - std::exp(-elapsed * kWheelRate));
  Rect& rect = *content->GetRect();
  Vec2 place = rect.AnchoredPosition();
  const float back = Overshoot(axis, step);
  place[axis] = Tidy(place[axis] + step + back);
  rect.SetAnchoredPosition(place);
  // At an end the rest is dropped, or it would go on pushing against it.
  wheelLeft = back != 0 ? 0 : wheelLeft - step;
}

void ScrollArea::Step(float elapsed) {
  if (!content) return;
  Rect& rect = content->EnsureRect();
  // Goes before the place is read below, as it writes the rectangle itself.
  if (wheelLeft != 0) FollowWheel(elapsed);
  Vec2 place = rect.AnchoredPosition();
  // Without elapsed time there is no speed to divide out.
  for (int axis = 0; axis < 2 && elapsed > 0; ++axis) {
    if (!Scrolls(axis)) continue;
    if (!dragging)
      place[axis] = NextPlace(axis, place[axis], elapsed);
    else if (glide)
      velocity[axis] +=
          ((place[axis] - before[axis]) / elapsed - velocity[axis]) * std::min(1.0f, elapsed * 10);
  }
  rect.SetAnchoredPosition(place);
  before = place;

  const Vec2 position = Position();
  // Both are compared, as the position also changes when the content grows where it stands.
  if (place == toldPlace && position == toldPosition) return;
  toldPlace = place;
  toldPosition = position;
  moved.Tell(position);
}

float ScrollArea::NextPlace(int axis, float place, float elapsed) {
  float& speed = velocity[axis];
  const float back = Overshoot(axis, 0);
  if (std::abs(back) > 0.01f) {
    // Without a spring the content goes straight to its end; with one it does so once the speed
    // has fallen below kSlowest.
    const float next = spring ? SmoothDamp(place, place + back, speed, kSpringTime, elapsed) : 0;
    if (spring && std::abs(speed) >= kSlowest) return next;
    speed = 0;
    return Tidy(place + back);
  }
  // A speed of 1000 is about 367 after half a second, however many frames that took.
  speed *= glide ? std::pow(kGlideLeft, elapsed) : 0;
  if (std::abs(speed) < kSlowest) speed = 0;
  const float step = speed * elapsed;
  // With a spring the glide may run past the end, and the next step pulls it back; without one the
  // step is cut short there.
  const float beyond = spring ? 0 : Overshoot(axis, step);
  if (beyond != 0) speed = 0;
  return place + step + beyond;
}

}  // namespace skip
