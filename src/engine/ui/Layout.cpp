/*
 * Sizes and places the children of groups, one axis at a time. RebuildLayout walks down the tree
 * twice, for widths and then for heights; at each object a ContentFitter sets the size, the group
 * places its children, and the walk goes on into them. Sizes come from WishOf, which asks an
 * object's components, and a group's Wish asks its children in turn, so wishes rise from below
 * while places are handed down from above.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <functional>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/UiSystem.h"

namespace skip {

template <>
inline constexpr EnumName<ChildSize> kEnumNames<ChildSize>[] = {
    {"own", ChildSize::Own}, {"preferred", ChildSize::Preferred}, {"fill", ChildSize::Fill}};

template <>
inline constexpr EnumName<Standing> kEnumNames<Standing>[] = {
    {"topLeft", Standing::TopLeft},        {"top", Standing::Top},
    {"topRight", Standing::TopRight},      {"left", Standing::Left},
    {"center", Standing::Center},          {"right", Standing::Right},
    {"bottomLeft", Standing::BottomLeft},  {"bottom", Standing::Bottom},
    {"bottomRight", Standing::BottomRight}};

struct LayoutElement::Authoring {
  static inline const Registered<LayoutElement> type{
      "LayoutElement",
      {
          Field("width", &LayoutElement::width),
          Field("height", &LayoutElement::height),
          Field("stretchWidth", &LayoutElement::stretchWidth),
          Field("stretchHeight", &LayoutElement::stretchHeight),
          Field("ignored", &LayoutElement::ignored),
      }};
};
static const Registered<ContentFitter> contentFitter{
    "ContentFitter",
    {Field("width", &ContentFitter::width), Field("height", &ContentFitter::height)}};

static std::vector<FieldInfo> LineFields() {
  return {Field("padding", &LineGroup::padding), Field("spacing", &LineGroup::spacing),
          Field("align", &LineGroup::align), Field("childWidth", &LineGroup::childWidth),
          Field("childHeight", &LineGroup::childHeight)};
}
static const Registered<HorizontalGroup> horizontalGroup{"HorizontalGroup", LineFields()};
static const Registered<VerticalGroup> verticalGroup{"VerticalGroup", LineFields()};
static const Registered<GridGroup> gridGroup{"GridGroup",
                                             {
                                                 Field("padding", &GridGroup::padding),
                                                 Field("spacing", &GridGroup::spacing),
                                                 Field("align", &GridGroup::align),
                                                 Field("cell", &GridGroup::cell),
                                                 Field("columns", &GridGroup::columns),
                                                 Field("rows", &GridGroup::rows),
                                             }};

void LayoutElement::SetSize(const Vec2& value) {
  if (value == Vec2(width, height)) return;
  width = value.x;
  height = value.y;
  engine().ui->Arrange(object());
}

void ContentFitter::OnEnabled() { engine().ui->Arrange(object()); }

LayoutWish WishOf(const Object& object, int axis) {
  LayoutWish wish;
  // Applied after the loop, so that it overrules the sources wherever it stands among the
  // components. If sources ask for 80 and 50 the wish is 80; an element with 120 makes it 120, one
  // with a negative size leaves 80. Its stretch replaces theirs even when it is 0.
  const LayoutElement* byHand = nullptr;
  for (const auto& component : object.Components()) {
    if (!component->IsEnabled()) continue;
    if (const auto* element = component->As<LayoutElement>()) byHand = element;
    if (const auto* source = component->As<LayoutSource>()) {
      const LayoutWish asked = source->Wish(axis);
      wish = {std::max(wish.preferred, asked.preferred), std::max(wish.stretch, asked.stretch)};
    }
  }
  if (byHand) {
    const LayoutWish asked = byHand->Wish(axis);
    if (asked.preferred >= 0) wish.preferred = asked.preferred;
    wish.stretch = asked.stretch;
  }
  return wish;
}

namespace {

// The size a child keeps when its group leaves it alone.
float OwnSize(const Object& child, int axis) {
  // The walk reaches the group before the child, so a child with a fitter still has its old size
  // here; its wish tells the size that the fitter will give it.
  const auto* fitter = child.Get<ContentFitter>();
  if (fitter && fitter->IsEnabled() && (axis == 0 ? fitter->width : fitter->height))
    return WishOf(child, axis).preferred;
  return child.GetRect()->Size()[axis];
}

void ArrangeBelow(Object& object, int axis) {
  if (!object.IsActive()) return;
  Rect* rect = object.GetRect();
  // Fitted before the group arranges, since the group divides up the size set here.
  if (const auto* fitter = object.Get<ContentFitter>();
      rect && fitter && fitter->IsEnabled() && (axis == 0 ? fitter->width : fitter->height)) {
    Vec2 size = rect->Size();
    size[axis] = WishOf(object, axis).preferred;
    rect->SetSize(size);
  }
  if (auto* group = object.Get<LayoutGroup>(); rect && group && group->IsEnabled())
    group->Arrange(axis);
  for (Object* child : object.Children()) ArrangeBelow(*child, axis);
}

}  // namespace

void RebuildLayout(Object& object) {
  // Heights follow from widths: a narrow text is tall.
  ArrangeBelow(object, 0);
  ArrangeBelow(object, 1);
}

void LayoutGroup::Changed() { engine().ui->Arrange(object()); }

// Children left out take neither room nor spacing. Arrange and Wish both use this list, so that
// the size asked for matches the places given.
std::vector<Object*> LayoutGroup::Arranged() const {
  std::vector<Object*> arranged;
  for (Object* child : object().Children()) {
    if (!child->ActiveSelf() || !child->GetRect()) continue;
    const auto* element = child->Get<LayoutElement>();
    if (!element || !element->Ignored()) arranged.push_back(child);
  }
  return arranged;
}

float LayoutGroup::Inner(int axis) const {
  return std::max(0.0f, object().GetRect()->Size()[axis] - Padding(axis));
}

// Sets one axis and leaves the other as it is. `from` counts from the left edge, or from the top
// edge downwards, so the anchors go to 0 or 1 and the y position is negative. With from 10, size
// 40 and a pivot of 0.5, x becomes 10 + 20 = 30 and y becomes -10 - 20 = -30.
void LayoutGroup::Place(Object& child, int axis, float from, float size) const {
  Rect& rect = *child.GetRect();
  const float corner = axis == 0 ? 0.0f : 1.0f;
  Vec2 min = rect.AnchorMin(), max = rect.AnchorMax(), delta = rect.SizeDelta(),
       at = rect.AnchoredPosition();
  min[axis] = max[axis] = corner;
  delta[axis] = size;
  at[axis] = axis == 0 ? from + size * rect.Pivot().x : -from - size * (1 - rect.Pivot().y);
  // Size and position were read before and are written after, so whatever SetAnchors does to them
  // does not last.
  if (min != rect.AnchorMin() || max != rect.AnchorMax()) rect.SetAnchors(min, max);
  rect.SetSizeDelta(delta);
  rect.SetAnchoredPosition(at);
}

// Folds the group's size and each active child's identity and size into one number and compares it
// with the last. Each step multiplies what came before, so the order of children counts too. The
// new number is stored at once: a change is reported by one call only.
bool LayoutGroup::NoticeChange() {
  std::size_t now = 0;
  const auto mix = [&now](auto value) {
    now = now * 1000003 + std::hash<decltype(value)>()(value);
  };
  const Vec2 own = object().GetRect() ? object().GetRect()->Size() : Vec2(0);
  mix(own.x);
  mix(own.y);
  for (const Object* child : object().Children()) {
    if (!child->ActiveSelf() || !child->GetRect()) continue;
    const Vec2 size = child->GetRect()->Size();
    mix(child);
    mix(size.x);
    mix(size.y);
  }
  return std::exchange(noticed, now) != now;
}

void LineGroup::Arrange(int axis) {
  const std::vector<Object*> children = Arranged();
  const ChildSize mode = Mode(axis);
  const float inner = Inner(axis);
  const float before = axis == 0 ? padding[0] : padding[3];
  const float lean = Lean(axis);
  // Across the line each child stands by itself. A preferred size is held to the room, an own size
  // is not: 120 in a room of 100 with a lean of 0.5 starts 10 early and hangs out evenly on both
  // sides.
  if (axis != along) {
    for (Object* child : children) {
      const float size = mode == ChildSize::Own ? OwnSize(*child, axis)
                         : mode == ChildSize::Fill
                             ? inner
                             : std::min(inner, WishOf(*child, axis).preferred);
      Place(*child, axis, before + (inner - size) * lean, size);
    }
    return;
  }

  std::vector<LayoutWish> wishes;
  // The test for no children matters: size() - 1 is unsigned and would wrap round to a huge
  // number.
  float used = children.empty() ? 0 : spacing[axis] * static_cast<float>(children.size() - 1);
  float shares = 0;
  for (Object* child : children) {
    wishes.push_back(mode == ChildSize::Own ? LayoutWish{OwnSize(*child, axis), 0}
                                            : WishOf(*child, axis));
    used += wishes.back().preferred;
    shares += wishes.back().stretch;
  }
  float rest = inner - used;
  // Shares out the rest by stretch, or evenly if nobody stretches. In a room of 300, wishes of 50
  // and 100 with a spacing of 10 leave 140; stretches of 1 and 3 add 35 and 105, giving 85 and
  // 205. Nothing is shrunk when the rest is negative.
  if (mode == ChildSize::Fill && rest > 0 && !children.empty()) {
    for (LayoutWish& wish : wishes)
      wish.preferred +=
          rest * (shares > 0 ? wish.stretch / shares : 1 / static_cast<float>(children.size()));
    rest = 0;
  }
  // With a negative rest the line runs over: past the end at lean 0, past the start at lean 1.
  float from = before + rest * lean;
  for (std::size_t i = 0; i < children.size(); ++i) {
    Place(*children[i], axis, from, wishes[i].preferred);
    from += wishes[i].preferred + spacing[axis];
  }
}

// Measures children as Arrange does, so a group of exactly this size has no rest. Children of 60
// and 40 with a spacing of 10 and a padding of 20 ask for 130 along the line, or 80 across it. The
// stretch is 0: the group itself claims no left-over room.
LayoutWish LineGroup::Wish(int axis) const {
  float sum = 0, largest = 0;
  const std::vector<Object*> children = Arranged();
  for (const Object* child : children) {
    const float size =
        Mode(axis) == ChildSize::Own ? OwnSize(*child, axis) : WishOf(*child, axis).preferred;
    sum += size + spacing[axis];
    largest = std::max(largest, size);
  }
  if (!children.empty()) sum -= spacing[axis];
  return {(axis == along ? sum : largest) + Padding(axis), 0};
}

// Fixed columns go before fixed rows; 7 children in 3 rows give (7 + 2) / 3 = 3 columns. The
// result is at least 1, because callers divide by it.
int GridGroup::ColumnsFor(int count) const {
  if (columns > 0) return columns;
  if (rows > 0) return std::max(1, (count + rows - 1) / rows);
  // Otherwise as many as fit the present width, so widths must be settled before heights are asked
  // for. The last cell needs no spacing, hence one is added to the room: 320 with cells of 100 and
  // a spacing of 10 gives 330 / 110 = 3. The 0.01 keeps rounding from costing a column.
  const float room = object().GetRect() ? Inner(0) : 0;
  return std::max(
      1, static_cast<int>((room + spacing.x + 0.01f) / std::max(1.0f, cell.x + spacing.x)));
}

void GridGroup::Arrange(int axis) {
  const std::vector<Object*> children = Arranged();
  const int count = static_cast<int>(children.size());
  const int across = ColumnsFor(count);
  // Only columns in use count: 2 children in a grid of 5 columns are aligned as a block of 2. Rows
  // are rounded up, so 7 children in 3 columns need 3.
  const int used = axis == 0 ? std::min(across, count) : (count + across - 1) / across;
  const float needed = static_cast<float>(used) * (cell[axis] + spacing[axis]) - spacing[axis];
  // The block leans as a whole; a last row that is not full starts at the left like the others.
  const float start = (axis == 0 ? padding[0] : padding[3]) + (Inner(axis) - needed) * Lean(axis);
  for (int i = 0; i < count; ++i) {
    const int step = axis == 0 ? i % across : i / across;
    Place(*children[static_cast<std::size_t>(i)], axis,
          start + static_cast<float>(step) * (cell[axis] + spacing[axis]), cell[axis]);
  }
}

LayoutWish GridGroup::Wish(int axis) const {
  const int count = static_cast<int>(Arranged().size());
  // Without this, no cells would ask for the padding less one spacing.
  if (!count) return {Padding(axis), 0};
  const int across = ColumnsFor(count);
  const int used = axis == 0 ? std::min(across, count) : (count + across - 1) / across;
  return {static_cast<float>(used) * (cell[axis] + spacing[axis]) - spacing[axis] + Padding(axis),
          0};
}

}  // namespace skip
