/*
 * Works out a rectangle's size and local position from its anchors, pivot, offset and size delta.
 * Setters store their values and mark the object as moved; the sums wait for Settle, which runs
 * while the matrix is computed. Size, Local and Pixels ask for that matrix first and so read
 * settled values.
 */
#include "engine/ui/Rect.h"

#include <cmath>
#include <limits>

#include "engine/core/Object.h"

namespace skip {

Vec2 Rect::canvasSize{1080, 1920};
std::uint32_t Rect::changes = 0;
bool Rect::mirrored = false;

void Rect::NoteChange(const Object& object) {
  for (const Object* at = &object; at; at = at->Parent())
    if (at->GetRect()) {
      ++changes;
      return;
    }
}

void Rect::CopyFrom(const Rect& other) {
  anchorMin = other.anchorMin;
  anchorMax = other.anchorMax;
  pivot = other.pivot;
  anchoredPosition = other.anchoredPosition;
  sizeDelta = other.sizeDelta;
  Changed();
}

void Rect::Changed() { object.MarkMoved(); }

void Rect::SetAnchors(const Vec2& min, const Vec2& max) {
  anchorMin = min;
  anchorMax = max;
  Changed();
}

void Rect::SetPivot(const Vec2& value) {
  pivot = value;
  Changed();
}

void Rect::SetAnchoredPosition(const Vec2& position) {
  if (position == anchoredPosition) return;
  anchoredPosition = position;
  Changed();
}

void Rect::SetSizeDelta(const Vec2& delta) {
  if (delta == sizeDelta) return;
  sizeDelta = delta;
  Changed();
}

void Rect::SetOffsets(const Vec2& lowerLeft, const Vec2& upperRight) {
  // The size comes first, as the position is taken from it. With a pivot of 0.5, edges at 10 and
  // 110 give a size of 100 and a position of 60.
  sizeDelta = upperRight - lowerLeft;
  anchoredPosition = lowerLeft + sizeDelta * pivot;
  Changed();
}

Vec2 Rect::Size() const {
  object.WorldMatrix();  // settles this rectangle and all above it
  return size;
}

void Rect::SetSize(const Vec2& wanted) {
  // The sum in Settle turned round: with anchors at 0 and 1 in a width of 1080, a wanted 1000
  // gives a delta of -80.
  SetSizeDelta(wanted - (anchorMax - anchorMin) * AroundSize());
}

Box Rect::Local() const {
  const Vec2 now = Size();
  const Vec2 at = SeenPivot();
  return {-at * now, (Vec2(1) - at) * now};
}

Box Rect::Pixels() const {
  const Box local = Local();
  const Mat4& world = object.WorldMatrix();
  const Vec2 middle(world * Vec4(local.Center(), 0, 1)), half = local.Size() * 0.5f;
  // Half the extent of the turned box: 100 × 40 after a quarter turn reaches 20 across and 50 up.
  const Vec2 reach = glm::abs(Vec2(world[0]) * half.x) + glm::abs(Vec2(world[1]) * half.y);
  return {middle - reach, middle + reach};
}

Vec2 Rect::FromPixels(const Vec2& position) const {
  const Mat4& world = object.WorldMatrix();
  const Vec2 right(world[0]), up(world[1]), way = position - Vec2(world[3]);
  const float area = right.x * up.y - right.y * up.x;
  if (std::abs(area) < 1e-9f)
    return Vec2(std::numeric_limits<float>::infinity());  // seen from the side
  return Vec2(way.x * up.y - way.y * up.x, way.y * right.x - way.x * right.y) / area;
}

const Rect* Rect::Around() const { return object.Parent() ? object.Parent()->GetRect() : nullptr; }
Vec2 Rect::AroundSize() const { return Around() ? Around()->Size() : canvasSize; }

// Called while the object's matrix is computed, when everything above is settled.
void Rect::Settle() {
  const Rect* around = Around();
  // Reads the field, as Size() would ask for the matrix that is just being computed.
  const Vec2 outer = around ? around->size : canvasSize;
  const Vec2 corner = around ? -around->SeenPivot() * outer : -outer * 0.5f;
  size = (anchorMax - anchorMin) * outer + sizeDelta;
  const Vec2 anchor = anchorMin + (anchorMax - anchorMin) * pivot;
  const Vec2 place = corner + anchor * outer + anchoredPosition;
  // Reflects the place about the parent's middle: with a corner at -540 and a width of 1080, -440
  // becomes 440.
  object.localPosition.x = IsMirrored() ? 2 * corner.x + outer.x - place.x : place.x;
  object.localPosition.y = place.y;
}

}  // namespace skip
