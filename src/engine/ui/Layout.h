#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/ui/Graphic.h"

namespace skip {

// What a group does to the size of those it arranges.
enum class ChildSize {
  Own,        // leaves it
  Preferred,  // as large as they wish
  Fill,       // and larger, until no room is left
};

// Where children stand when there is room left.
enum class Standing {
  TopLeft,
  Top,
  TopRight,
  Left,
  Center,
  Right,
  BottomLeft,
  Bottom,
  BottomRight
};

// Sizes asked for by hand, in place of what the object's text or picture asks for.
class LayoutElement : public Component {
 public:
  float Width() const { return width; }
  float Height() const { return height; }
  void SetSize(const Vec2& value);  // below 0: not set
  bool Ignored() const { return ignored; }
  LayoutWish Wish(int axis) const {
    return axis == 0 ? LayoutWish{width, stretchWidth} : LayoutWish{height, stretchHeight};
  }

 private:
  struct Authoring;
  float width = -1, height = -1;
  float stretchWidth = 0, stretchHeight = 0;  // shares of the room left over
  bool ignored = false;                       // groups leave it alone
};

// Makes its object as large as what it holds asks for.
class ContentFitter : public Component {
 public:
  bool width = false, height = true;
  void OnEnabled() override;
};

// Arranges the objects directly below. It does so by itself before each picture
// in which something has changed; RebuildLayout does it at once.
class LayoutGroup : public Component, public LayoutSource {
 public:
  Vec4 padding{0};  // left, bottom, right, top
  Vec2 spacing{0};  // between neighbours: across, down
  Standing align = Standing::TopLeft;
  // After a change of the fields above.
  void Changed();

  virtual void Arrange(int axis) = 0;

 protected:
  std::vector<Object*> Arranged() const;
  float Inner(int axis) const;
  // The share of the free room that lies before the children.
  float Lean(int axis) const {
    const int place = static_cast<int>(align);
    return static_cast<float>(axis == 0 ? place % 3 : place / 3) * 0.5f;
  }
  float Padding(int axis) const {
    return axis == 0 ? padding[0] + padding[2] : padding[1] + padding[3];
  }
  // `from` counts from the left, or from the top.
  void Place(Object& child, int axis, float from, float size) const;

 private:
  friend class UiSystem;
  // Grows stale when children come, go, move or change their own size.
  bool NoticeChange();
  std::size_t noticed = 0;
};

// One beside the other, or one below the other.
class LineGroup : public LayoutGroup {
 public:
  ChildSize childWidth = ChildSize::Own, childHeight = ChildSize::Own;
  void Arrange(int axis) override;
  LayoutWish Wish(int axis) const override;

 protected:
  explicit LineGroup(int along) : along(along) {}

 private:
  ChildSize Mode(int axis) const { return axis == 0 ? childWidth : childHeight; }
  int along;
};
class HorizontalGroup : public LineGroup {
 public:
  HorizontalGroup() : LineGroup(0) {}
};
class VerticalGroup : public LineGroup {
 public:
  VerticalGroup() : LineGroup(1) {}
};

// Cells of one size in rows, filled from the top left.
class GridGroup : public LayoutGroup {
 public:
  Vec2 cell{100};
  int columns = 0;  // 0: as many as fit
  int rows = 0;     // when no columns are given: as many columns as make so many rows
  void Arrange(int axis) override;
  LayoutWish Wish(int axis) const override;

 private:
  int ColumnsFor(int count) const;
};

// What an object asks for: by its layout element, else by its text, picture or group.
LayoutWish WishOf(const Object& object, int axis);
// Arranges everything below the object now.
void RebuildLayout(Object& object);

}  // namespace skip
