/*
 * Flattens the canvases into one list in drawing order, along with the fades, masks and layouts
 * met on the way. Refresh walks each canvas into `unsorted` as a section of its own, then copies
 * the sections into `items`, sorted by their order. ReadGroups fills in the alphas and panes,
 * which can change without a new walk, so it has to follow Refresh before AlphaOf or MaskOf is
 * asked.
 */
#include "engine/ui/UiTree.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/render/Drawable.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Layout.h"

namespace skip {

void UiTree::Refresh(const std::vector<Canvas*>& canvases) {
  if (builtFor == Rect::Changes()) return;
  // Noted before the walk, so that a change made by the walk itself leads to another one next
  // time.
  builtFor = Rect::Changes();
  unsorted.clear();
  items.clear();
  fades.clear();
  masks.clear();
  layouts.clear();
  sections.clear();
  for (Canvas* canvas : canvases)
    if (&canvas->Top() == canvas)
      sections.push_back({canvas->Order(), &canvas->object(), -1, -1, 0, 0});
  // Canvases found below others join the list while it is walked.
  for (std::size_t i = 0; i < sections.size(); ++i) {
    // Addressed by index each time, because Walk may append to `sections` and move its storage.
    sections[i].first = unsorted.size();
    Walk(*sections[i].root, sections[i].order, sections[i].fade, sections[i].mask);
    sections[i].count = unsorted.size() - sections[i].first;
  }
  std::stable_sort(sections.begin(), sections.end(),
                   [](const Section& a, const Section& b) { return a.order < b.order; });
  for (const Section& section : sections) {
    const auto first = unsorted.begin() + static_cast<std::ptrdiff_t>(section.first);
    items.insert(items.end(), first, first + static_cast<std::ptrdiff_t>(section.count));
  }
}

// The indexes go down by value, so a group holds for its own object and what lies below it, but
// not for siblings. A group is appended after the one around it, so `around` is always the smaller
// index.
void UiTree::Walk(Object& object, int order, int fade, int mask) {
  // What groups the object comes first, wherever it stands among the components.
  for (const auto& component : object.Components()) {
    if (!component->IsActiveAndEnabled()) continue;
    if (auto* group = component->As<AlphaGroup>()) {
      fades.push_back({group, fade, 1});
      fade = static_cast<int>(fades.size()) - 1;
    } else if (auto* cut = component->As<RectMask>()) {
      masks.push_back({cut, mask, {}});
      mask = static_cast<int>(masks.size()) - 1;
    } else if (auto* layout = component->As<LayoutGroup>()) {
      layouts.push_back(layout);
    }
  }
  for (const auto& component : object.Components()) {
    if (!component->IsActiveAndEnabled()) continue;
    auto* graphic = component->As<Graphic>();
    if (graphic) object.EnsureRect();
    auto* particles = graphic ? nullptr : component->As<Drawable>();
    if (graphic || particles) unsorted.push_back({graphic, particles, fade, mask});
  }

  for (Object* child : object.Children()) {
    if (!child->IsActive()) continue;
    const Canvas* canvas = child->Get<Canvas>();
    if (canvas && canvas->IsActiveAndEnabled())
      sections.push_back({order + canvas->Order(), child, fade, mask, 0, 0});
    else
      Walk(*child, order, fade, mask);
  }
}

void UiTree::ReadGroups() {
  // One pass forwards is enough, as the group around has a smaller index and is done already: 0.5
  // within 0.5 gives 0.25.
  for (Fade& fade : fades)
    fade.alpha = Clamp01(fade.group->alpha) *
                 (fade.around < 0 ? 1 : fades[static_cast<std::size_t>(fade.around)].alpha);
  for (Mask& mask : masks) {
    mask.pane = mask.mask->Seen();
    if (mask.around < 0) continue;
    const Pane& outer = masks[static_cast<std::size_t>(mask.around)].pane;
    Pane& inner = mask.pane;
    const Box clear = outer.Clear(), own = inner.Clear();
    // What lies where the outer one fades has to fade with it.
    if (outer.min.y > inner.min.y || clear.min.y > own.min.y) {
      inner.min.y = outer.min.y;
      inner.fadeBelow = outer.fadeBelow;
    }
    if (outer.max.y < inner.max.y || clear.max.y < own.max.y) {
      inner.max.y = outer.max.y;
      inner.fadeAbove = outer.fadeAbove;
    }
    // Compared before the edges are narrowed below; afterwards the inner edge would never lie
    // outside the outer one, and no fade would be taken over.
    if (outer.min.x > inner.min.x) inner.fadeLeft = outer.fadeLeft;
    if (outer.max.x < inner.max.x) inner.fadeRight = outer.fadeRight;
    inner.min.x = std::max(inner.min.x, outer.min.x);
    inner.max.x = std::min(inner.max.x, outer.max.x);
  }
}

}  // namespace skip
