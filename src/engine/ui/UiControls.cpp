// What a person sees before them and can touch, as UiSystem tells it.

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiState.h"

namespace skip {

namespace {

constexpr float kSeen = 0.05f;  // fainter things are as good as hidden

// A disabled component does not count, so what is drawn on it belongs to the next control above.
bool IsControl(const Object& object) {
  for (const auto& component : object.Components()) {
    if (!component->IsActiveAndEnabled()) continue;
    if (component->As<ClickTaker>() || component->As<PressTaker>()) return true;
  }
  return false;
}

// The nearest control from the object upwards, itself included; null if there is none.
const Object* ControlOf(const Object* object) {
  while (object && !IsControl(*object)) object = object->Parent();
  return object;
}

// "row/name": its own name last, before it others that stand above it.
bool IsCalled(const Object& object, std::string_view path) {
  // Without a slash, npos + 1 is 0 and the whole path is the name. An earlier name may belong to
  // an ancestor at any height: "shop/buy" also finds a buy in a row in the shop.
  const std::size_t slash = path.rfind('/');
  if (!SameWord(object.Name(), path.substr(slash + 1))) return false;
  if (slash == std::string_view::npos) return true;
  for (const Object* above = object.Parent(); above; above = above->Parent())
    if (IsCalled(*above, path.substr(0, slash))) return true;
  return false;
}

void CollectCalled(Object& object, std::string_view name, std::vector<Object*>& found) {
  if (IsCalled(object, name)) found.push_back(&object);
  for (Object* child : object.Children()) CollectCalled(*child, name, found);
}

}  // namespace

std::vector<UiControl> UiSystem::Controls() {
  state->tree.Refresh(state->canvases);
  state->tree.ReadGroups();
  std::vector<const Object*> objects;
  std::vector<UiControl> controls;
  for (const UiTree::Item& item : state->tree.Items()) {
    const Object* control = item.graphic ? ControlOf(&item.graphic->object()) : nullptr;
    if (!control || state->tree.AlphaOf(item) < kSeen) continue;
    // Both lists grow together, so a place in objects is also the index in controls.
    auto known = std::find(objects.begin(), objects.end(), control);
    if (known == objects.end()) {
      if (!PlaceIn(*control).found) continue;
      known = objects.insert(objects.end(), control);
      controls.push_back({control->Name(), "", control->GetRect()->Pixels()});
    }
    const auto* text = dynamic_cast<const Text*>(item.graphic);
    if (!text || text->GetText().empty()) continue;
    // Several texts are joined in the order of the tree: "Buy" and "50" make "Buy 50".
    std::string& says = controls[static_cast<std::size_t>(known - objects.begin())].text;
    if (!says.empty()) says += ' ';
    says += text->GetText();
  }
  return controls;
}

// Tries the middle of everything that belongs to the object, then more places on each.
TouchPlace UiSystem::PlaceIn(const Object& wanted) {
  // For a control, a part counts only if this is its nearest control, so a button inside a row
  // does not stand for the row. For other objects everything below them counts. The tree has to be
  // refreshed before the call.
  const bool isControl = IsControl(wanted);
  const auto belongs = [&](const Object* object) {
    return isControl ? ControlOf(object) == &wanted : object == &wanted || object->IsBelow(wanted);
  };
  const Box window{Vec2(0), state->window};
  TouchPlace place{false, {}, "hidden"};
  // The first round asks once for each graphic, at its middle; only if that finds nothing does the
  // second try 81 places on each.
  for (const int steps : {1, 9})
    for (const UiTree::Item& item : state->tree.Items()) {
      if (!item.graphic) continue;
      const Object& object = item.graphic->object();
      const bool seen = state->tree.AlphaOf(item) >= kSeen && (layers >> object.Layer() & 1);
      if (!item.graphic->hit || !seen || !belongs(&object)) continue;
      const Box box = object.GetRect()->Pixels();
      // Cut to the window, so the middle is that of the part in sight.
      const Vec2 low = glm::max(box.min, window.min), size = glm::min(box.max, window.max) - low;
      if (size.x <= 0 || size.y <= 0) {
        if (place.reason == "hidden") place.reason = "off the screen";
        continue;
      }
      for (int i = 0; i < steps * steps; ++i) {
        // The places run from 3% to 97% of each side: number 13 of the 9 by 9 is column 4 in row
        // 1, thus 0.5 and 0.1475.
        const Vec2 share =
            steps == 1 ? Vec2(0.5f) : 0.03f + 0.94f * Vec2(i % steps, i / steps) / (steps - 1.0f);
        const Object* over = Touched(low + size * share);
        if (over && belongs(over)) return {true, low + size * share, ""};
        // Only the middles give reasons.
        if (steps > 1) continue;
        const Object* cover = over && ControlOf(over) ? ControlOf(over) : over;
        place.reason = cover ? "covered by " + cover->Name() : "switched off";
      }
    }
  return place;
}

TouchPlace UiSystem::FindTouchPlace(std::string_view name) {
  if (!engine().input->uiEnabled) return {false, {}, "the screens take no touches now"};
  state->tree.Refresh(state->canvases);
  state->tree.ReadGroups();
  std::vector<Object*> called;
  // Canvases inside others are reached through the children of the top one; starting from them too
  // would find things twice.
  for (Canvas* canvas : state->canvases)
    if (&canvas->Top() == canvas) CollectCalled(canvas->object(), name, called);
  TouchPlace best{false, {}, called.empty() ? "there is nothing of that name" : "hidden"};
  for (const Object* object : called) {
    const TouchPlace place = PlaceIn(*object);
    if (place.found) return place;
    // The first reason that says more than "hidden" is kept.
    if (best.reason == "hidden") best = place;
  }
  return best;
}

}  // namespace skip
