/*
 * Turns touches into hover, press, click, drag and drop events for the objects under them. Take
 * opens a Press when a finger comes down, finds it again by finger as it moves and removes it
 * before End; the Press holds the objects hit at the start, each kind searched separately up
 * through the parents. Tell delivers an event to the active components of one object. Listeners
 * may destroy objects on the way, so these are held as Refs and tested before use.
 */
#include "engine/ui/Fingers.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"

namespace skip {

namespace {

constexpr double kDoubleTap = 0.3;  // seconds

template <class Taker>
bool Takes(const Object& object) {
  for (const auto& component : object.Components()) {
    const auto* taker = component->As<Taker>();
    if (!taker || !component->IsActiveAndEnabled()) continue;
    if constexpr (std::is_same_v<Taker, WheelTaker>)
      if (!taker->WantsWheel()) continue;
    return true;
  }
  return false;
}

// The object itself or the nearest one above that takes events of a kind.
template <class Taker>
Object* Nearest(Object* object) {
  while (object && !Takes<Taker>(*object)) object = object->Parent();
  return object;
}

template <class Taker>
void Tell(const Ref<Object>& object, void (Taker::*what)(const PointerEvent&),
          const PointerEvent& event) {
  if (!object) return;
  // The components are listed first, since a listener may add or remove some; each is tested again
  // right before its call.
  std::vector<Ref<Component>> present;
  for (const auto& component : object->Components()) present.push_back(component.get());
  for (const Ref<Component>& component : present) {
    if (!component || !component->IsActiveAndEnabled()) continue;
    if (auto* taker = component->As<Taker>())
      Guarded(component->object().Name() + "/" + component->TypeName(),
              [&] { (taker->*what)(event); });
  }
}

bool Held(const Object& dragger) {
  bool held = false;
  for (const auto& component : dragger.Components())
    if (auto* taker = component->As<DragTaker>(); taker && component->IsActiveAndEnabled())
      held |= taker->Hold();
  return held;
}

}  // namespace

void Fingers::Take(const Touch& touch, float dragDistance) {
  if (touch.phase == TouchPhase::Began) return Begin(touch, dragDistance);
  const auto found = std::find_if(presses.begin(), presses.end(),
                                  [&](const Press& p) { return p.finger == touch.finger; });
  if (found == presses.end() || touch.phase == TouchPhase::Stationary) return;
  found->event.delta = touch.delta;
  found->event.position = touch.position;
  if (touch.delta != Vec2(0)) Move(*found, dragDistance);
  if (touch.phase == TouchPhase::Moved) return;
  // Copied and taken out before End, which looks through presses for another finger on the same
  // dragger and must not find this one.
  const Press press = *found;
  presses.erase(found);
  End(press, touch.phase == TouchPhase::Canceled);
}

// Who taps twice to close a screen does not mean what lies behind it.
bool Fingers::BelongsToLastClick(const Vec2& position, float near) const {
  // Holds only if the clicked object is gone or takes no clicks any more, so quick taps on a
  // button that stays all count.
  return engine().clock.RealNow() < lastClick.time + kDoubleTap &&
         glm::distance(position, lastClick.position) <= near &&
         (!lastClick.clicker || !lastClick.clicker->Get<ClickTaker>());
}

void Fingers::Begin(const Touch& touch, float dragDistance) {
  Object* over = hit(touch.position);
  Press press{touch.finger,
              {},
              Nearest<PressTaker>(over),
              Nearest<ClickTaker>(over),
              Nearest<DragTaker>(over),
              {}};
  press.event.finger = touch.finger;
  press.event.position = press.event.pressedAt = touch.position;
  press.event.touched = over;
  // A finger that holds a dragger, or comes down too soon and too close to the last click, may
  // still drag but neither presses nor clicks. With a drag distance of 10, close means within 50.
  if ((press.dragger && Held(*press.dragger)) ||
      BelongsToLastClick(touch.position, 5 * dragDistance)) {
    press.click = false;
    press.presser = nullptr;
  }
  presses.push_back(press);
  // Hover has to write into the stored press, not into the local copy.
  Hover(presses.back(), over);
  Tell(press.presser, &PressTaker::OnPress, press.event);
}

void Fingers::Move(Press& press, float dragDistance) {
  Object* over = hit(press.event.position);
  press.event.touched = over;
  if (!press.dragging) {
    Hover(press, over);
    if (!press.dragger) return;
    bool atOnce = false;
    for (const auto& component : press.dragger->Components())
      if (const auto* taker = component->As<DragTaker>()) atOnce |= taker->DragsAtOnce();
    // The way is measured from where the finger came down, so small trembling does not add up to a
    // drag.
    if (!atOnce && glm::distance(press.event.position, press.event.pressedAt) <= dragDistance)
      return;
    StartDrag(press);
  }
  Tell(press.dragger, &DragTaker::OnDrag, press.event);
}

void Fingers::StartDrag(Press& press) {
  press.dragging = true;
  press.click = false;
  Hover(press, nullptr);
  // A button on a list is let go when the list begins to move under it.
  if (press.presser && !(press.presser == press.dragger)) {
    Tell(press.presser, &PressTaker::OnRelease, press.event);
    press.presser = nullptr;
  }
  Tell(press.dragger, &DragTaker::OnBeginDrag, press.event);
}

void Fingers::End(Press press, bool canceled) {
  Object* over = hit(press.event.position);
  press.event.touched = over;
  const Ref<Object> clicked = Nearest<ClickTaker>(over), droppedOn = Nearest<DropTaker>(over);
  Tell(press.presser, &PressTaker::OnRelease, press.event);
  if (press.click && !canceled && press.clicker == clicked) {
    // Noted before the listeners run, as they may destroy the clicked object.
    if (clicked) lastClick = {clicked, press.event.position, engine().clock.RealNow()};
    Tell(clicked, &ClickTaker::OnClick, press.event);
  }
  if (press.dragging) {
    // A canceled drag ends without a drop; otherwise OnDrop comes before OnEndDrag.
    if (!canceled) Tell(droppedOn, &DropTaker::OnDrop, press.event);
    Tell(press.dragger, &DragTaker::OnEndDrag, press.event);
    // Two fingers led it: the one that stays leads on, from where it is.
    const auto stays = std::find_if(presses.rbegin(), presses.rend(), [&](const Press& other) {
      return other.dragging && other.dragger == press.dragger;
    });
    if (stays != presses.rend()) Tell(stays->dragger, &DragTaker::OnBeginDrag, stays->event);
  }
  Hover(press, nullptr);
}

void Fingers::Hover(Press& press, Object* over) {
  Ref<Object> now = Nearest<HoverTaker>(over);
  if (now == press.hovered) return;
  const Ref<Object> old = press.hovered;
  // Stored before the listeners are told, and the event is copied, because they may change the
  // list in which press lies.
  press.hovered = now;
  const PointerEvent event = press.event;
  Tell(old, &HoverTaker::OnExit, event);
  Tell(now, &HoverTaker::OnEnter, event);
}

void Fingers::Wheel(const Vec2& position, const Vec2& turned) {
  PointerEvent event;
  event.position = event.pressedAt = position;
  event.wheel = turned;
  event.touched = hit(position);
  Tell(Ref<Object>(Nearest<WheelTaker>(event.touched.Get())), &WheelTaker::OnWheel, event);
}

void Fingers::Click(Object& clicker) {
  PointerEvent event;
  // A click without a finger: it carries no position and leaves lastClick alone.
  event.touched = &clicker;
  Tell(Ref(&clicker), &ClickTaker::OnClick, event);
}

void Fingers::LetGo() {
  // The list is emptied first, so End finds no other finger to which it could pass a drag on;
  // canceled rules out clicks and drops.
  for (const Press& press : std::exchange(presses, {})) End(press, true);
}

}  // namespace skip
