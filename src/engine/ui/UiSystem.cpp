/*
 * Carries the interface through a frame: touches and keys first, then gliding lists, layout and
 * drawing. These steps share one flat tree of the canvases, rebuilt only when Rect's change count
 * has moved, so whoever reads it calls Refresh first. The tree is in drawing order, and hit tests
 * walk it backwards, since what is drawn last lies in front. Arrange merely queues a layout;
 * StepLayout works the queue off.
 */
#include "engine/ui/UiSystem.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/render/Renderer.h"
#include "engine/text/Fonts.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiState.h"

namespace skip {

namespace {
constexpr float kDragDistance = 10.8f;  // units, of the mouse
constexpr float kFingerSlips = 2;       // times as far, and is still tapping
constexpr int kRounds = 4;              // of layout in a frame
}  // namespace

UiSystem::UiSystem()
    : layers(~(1u << RenderLayer::Hidden)),
      fonts(std::make_unique<Fonts>()),
      letters(std::make_unique<GlyphAtlas>()),
      state(std::make_unique<State>(*this)) {
  Rect::SetMirrored(false);
  engine().renderer->drawUi = [this](Batcher& batcher) { Draw(batcher); };
}
UiSystem::~UiSystem() = default;

void UiSystem::Resize(int width, int height) {
  state->window = Vec2(width, height);
  // The window is divided by the smaller of its ratios to 1080 by 1920, so the canvas has at least
  // that many units each way: 540 by 1200 pixels give 0.5 and 0.625, hence 1080 by 2400 units.
  Rect::canvasSize = state->window / std::min(state->window.x / 1080, state->window.y / 1920);
  for (Canvas* canvas : state->canvases) canvas->Fit(state->window);
  letters->Clear();
}

void UiSystem::SetMirrored(bool mirrored) {
  if (Rect::Mirrored() == mirrored) return;
  Rect::SetMirrored(mirrored);
  std::vector<Graphic*> graphics;
  for (Canvas* canvas : state->canvases) {
    canvas->object().SetLocalScale(canvas->object().LocalScale());  // all below has moved
    canvas->object().CollectBelow(graphics, /*includeInactive=*/true);
  }
  for (Graphic* graphic : graphics) graphic->Redraw();
}

void UiSystem::Join(Canvas& canvas) {
  state->canvases.push_back(&canvas);
  canvas.Fit(state->window);
}
void UiSystem::Leave(Canvas& canvas) { std::erase(state->canvases, &canvas); }
void UiSystem::Join(ScrollArea& area) { state->scrollAreas.push_back(&area); }
void UiSystem::Leave(ScrollArea& area) {
  // The slot is emptied, not erased, because an area may leave while StepScroll walks the list by
  // index; erasing would shift the next one into its place and skip it. StepScroll drops the empty
  // slots afterwards.
  std::replace(state->scrollAreas.begin(), state->scrollAreas.end(), &area,
               static_cast<ScrollArea*>(nullptr));
}

// --- touches

void UiSystem::StepPointer() {
  const Input& input = *engine().input;
  for (const Touch& touch : input.Touches()) {
    if (!input.uiEnabled) break;
    if (touch.phase == TouchPhase::Began && selected) {
      const Object* over = Touched(touch.position);
      if (!over || !(over == selected.Get() || over->IsBelow(*selected))) Select(nullptr);
    }
    // Converted from units to pixels: in a window 540 wide with a canvas 1080 wide, finger 0 may
    // move 5.4 pixels and the others 10.8.
    const float dragDistance = kDragDistance * (touch.finger == 0 ? 1 : kFingerSlips);
    state->fingers.Take(touch, dragDistance * state->window.x / Rect::canvasSize.x);
  }
  if (!input.uiEnabled) return state->fingers.LetGo();
  if (input.Wheel() != Vec2(0)) state->fingers.Wheel(input.PointerPosition(), input.Wheel());
  StepKeys();
}

Object* UiSystem::Touched(const Vec2& position) {
  state->tree.Refresh(state->canvases);
  const std::vector<UiTree::Item>& items = state->tree.Items();
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    if (!item->graphic || !item->graphic->hit) continue;
    Object& object = item->graphic->object();
    if (Covers(object, position) && LetsThrough(object, position)) return &object;
  }
  return nullptr;
}

namespace {
template <class Action>
void Tell(const Ref<Object>& control, Action action) {
  // A handler may add parts to the control, or end it.
  for (std::size_t i = 0; control && i < control->Components().size(); ++i) {
    Component& component = *control->Components()[i];
    if (auto* taker = component.As<SelectTaker>())
      Guarded(component.TypeName(), [&] { action(*taker); });
  }
}
}  // namespace

void UiSystem::Select(Object* object) {
  if (selected == object) return;
  const Ref<Object> old = selected;
  // Set before the handlers run, so that OnDeselect already finds the new selection; the copy in
  // `old` keeps the former one within reach.
  selected = object;
  Tell(old, [](SelectTaker& taker) { taker.OnDeselect(); });
  Tell(selected, [](SelectTaker& taker) { taker.OnSelect(); });
}

Object* UiSystem::WayOut() {
  state->tree.Refresh(state->canvases);
  state->tree.ReadGroups();
  const std::vector<UiTree::Item>& items = state->tree.Items();
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    const auto* control = item->graphic ? item->graphic->object().Get<Selectable>() : nullptr;
    if (!control || !control->escape) continue;
    // One that a list has carried out of sight is as near as the list.
    const auto* list = control->object().GetAbove<ScrollArea>();
    if (PlaceIn(control->object()).found || (list && PlaceIn(list->object()).found))
      return &control->object();
  }
  return nullptr;
}

void UiSystem::StepKeys() {
  const Input& input = *engine().input;
  const auto pressed = [&](std::string_view key) { return input.KeyDown(key); };
  // A way out takes Escape for itself: the selected control then gets none of this frame's keys,
  // and OnCancel is reached only while there is no way out.
  if (Object* wayOut = pressed("Escape") ? WayOut() : nullptr) return Fingers::Click(*wayOut);
  // Copied, so that when a handler selects something else, the rest of this frame's keys still go
  // to the control that had them first.
  const Ref<Object> control = selected;
  if (!control || !control->IsActive()) return;
  Tell(control, [](SelectTaker& taker) { taker.OnUpdateSelected(); });
  if (pressed("Return")) Tell(control, [](SelectTaker& taker) { taker.OnSubmit(); });
  if (pressed("Escape")) Tell(control, [](SelectTaker& taker) { taker.OnCancel(); });
  const Vec2 step(int{pressed("Right")} - int{pressed("Left")},
                  int{pressed("Up")} - int{pressed("Down")});
  if (step != Vec2(0)) Tell(control, [&](SelectTaker& taker) { taker.OnMove(step); });
}

// --- lists and layouts

void UiSystem::StepScroll() {
  const float elapsed = engine().clock.RealFrameTime();
  std::vector<ScrollArea*>& areas = state->scrollAreas;
  for (std::size_t i = 0; i < areas.size(); ++i)
    if (areas[i]) areas[i]->Step(elapsed);
  std::erase(areas, nullptr);
}

void UiSystem::Arrange(Object& object) {
  // From the outermost of the layouts that lie directly within each other.
  Object* outermost = nullptr;
  // Take a text in a row in a column on a plain panel: the text may lack a layout itself, row and
  // column are passed, the panel stops the climb, and the column is queued. Where neither the
  // object nor its parent has one, nothing is.
  for (Object* at = &object; at; at = at->Parent()) {
    if (at->Get<LayoutGroup>() || at->Get<ContentFitter>())
      outermost = at;
    else if (at != &object)
      break;
  }
  if (!outermost) return;
  std::vector<Ref<Object>>& waiting = state->toArrange;
  if (std::none_of(waiting.begin(), waiting.end(),
                   [&](const Ref<Object>& other) { return other == outermost; }))
    waiting.push_back(outermost);
}

void UiSystem::StepLayout() {
  // Listeners may change what was just laid out, so it goes on until all stands still.
  bool changed = true;
  // Work that is queued after the fourth round stays in `toArrange` for the next frame, so
  // listeners that keep changing each other cannot hold up this one.
  for (int round = 0; changed && round < kRounds; ++round) {
    state->tree.Refresh(state->canvases);
    for (LayoutGroup* layout : state->tree.Layouts())
      if (layout->NoticeChange()) Arrange(layout->object());
    changed = !state->toArrange.empty();
    // Swapped out first, since rebuilding may lead to Arrange, which would otherwise grow the list
    // being walked; such additions wait in `toArrange` for the next round.
    state->arranging.swap(state->toArrange);
    for (const Ref<Object>& object : state->arranging) {
      if (!object) continue;
      RebuildLayout(*object);
      // A hidden one is left alone, and has its turn when it is seen again.
      auto* layout = object->IsActive() ? nullptr : object->Get<LayoutGroup>();
      if (layout) layout->noticed = 0;
    }
    state->arranging.clear();
    // What they take away keeps its memory until the frame ends.
    for (std::size_t i = 0; i < state->tree.Items().size(); ++i) {
      Graphic* graphic = state->tree.Items()[i].graphic;
      if (graphic && graphic->IsActiveAndEnabled()) changed |= graphic->Refresh();
    }
  }
}

void UiSystem::Draw(Batcher& batcher) {
  state->tree.Refresh(state->canvases);
  // A rebuilt tree holds alpha 1 and empty panes until this has run, and a fade changes alphas
  // without a rebuild, so they are read for every picture.
  state->tree.ReadGroups();
  state->painter.Draw(batcher, state->tree, state->window, layers);
}

}  // namespace skip
