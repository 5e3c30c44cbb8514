#pragma once

#include <cstdint>

#include "engine/core/Math.h"

namespace skip {

class Object;

struct Box {
  Vec2 min{0}, max{0};  // y up
  Vec2 Size() const { return max - min; }
  Vec2 Center() const { return (min + max) * 0.5f; }
  bool Contains(const Vec2& point) const {
    return point.x >= min.x && point.x < max.x && point.y >= min.y && point.y < max.y;
  }
};

// A box through which something is seen. Towards its edges everything fades
// over so many pixels.
struct Pane : Box {
  float fadeBelow = 0, fadeAbove = 0, fadeLeft = 0, fadeRight = 0;
  Box Clear() const { return {min + Vec2(fadeLeft, fadeBelow), max - Vec2(fadeRight, fadeAbove)}; }
};

// The rectangle of a UI object, laid out against that of its parent: two
// anchors (shares of the parent's size, origin bottom left), a pivot, the
// pivot's offset from the anchors and the size beyond them. Sizes are units of
// the 1080 × 1920 reference. Always up to date when read.
//
// Where people read from right to left, screens are seen mirrored: places and
// distances are kept and given as authored, boxes and pixels as they are seen.
class Rect {
 public:
  explicit Rect(Object& object) : object(object) {}

  const Vec2& AnchorMin() const { return anchorMin; }
  const Vec2& AnchorMax() const { return anchorMax; }
  const Vec2& Pivot() const { return pivot; }
  const Vec2& AnchoredPosition() const { return anchoredPosition; }  // y up
  const Vec2& SizeDelta() const { return sizeDelta; }
  void SetAnchors(const Vec2& min, const Vec2& max);
  void SetPivot(const Vec2& value);
  void SetAnchoredPosition(const Vec2& position);
  void SetSizeDelta(const Vec2& size);
  // Distances of the edges from the anchors.
  void SetOffsets(const Vec2& lowerLeft, const Vec2& upperRight);
  Vec2 LowerLeftOffset() const { return anchoredPosition - sizeDelta * pivot; }
  Vec2 UpperRightOffset() const { return anchoredPosition + sizeDelta * (Vec2(1) - pivot); }

  Vec2 Size() const;
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  // Keeps the anchors and makes the rectangle this large.
  void SetSize(const Vec2& size);
  // In the object's own space, whose origin is the pivot.
  Box Local() const;
  // The upright box around it in the window, in pixels, once it lies on a canvas.
  Box Pixels() const;
  // A place in the window in the object's own space.
  Vec2 FromPixels(const Vec2& position) const;

  static bool Mirrored() { return mirrored; }
  static void SetMirrored(bool value) { mirrored = value; }

  // What a rectangle without a parent is laid out in: the reference, as far as the window shows it.
  static Vec2 canvasSize;
  // Grows when something on a screen comes, goes or changes its order.
  static std::uint32_t Changes() { return changes; }
  static void NoteChange(const Object& object);

 private:
  friend class Object;
  friend class Prototype;
  void Settle();
  void CopyFrom(const Rect& other);
  void Changed();
  const Rect* Around() const;
  Vec2 AroundSize() const;
  bool IsMirrored() const { return mirrored && Around(); }
  Vec2 SeenPivot() const { return {IsMirrored() ? 1 - pivot.x : pivot.x, pivot.y}; }

  static std::uint32_t changes;
  static bool mirrored;
  Object& object;
  Vec2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f};
  Vec2 anchoredPosition{0}, sizeDelta{100};
  Vec2 size{0};
};

}  // namespace skip
