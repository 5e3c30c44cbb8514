/*
 * Turns the events pushed since the last frame into one snapshot of touches, keys, wheel and
 * dropped files. Step first ages the touches it already has, then feeds finger events to Apply,
 * which may turn one down; such an event stays queued for the next Step. One finger leads as the
 * primary one until its touch ends, and another may take over in a later frame.
 */
#include "engine/core/Input.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace skip {

namespace {
bool HasEnded(const Touch& touch) {
  return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
}
}  // namespace

void Input::Step() {
  // Touches that ended had their one frame in the list. They go before new events are applied, so
  // that the same finger can begin again.
  std::erase_if(touches, HasEnded);
  used = !events.empty() || !touches.empty();
  for (Touch& touch : touches) {
    touch.phase = TouchPhase::Stationary;
    touch.delta = Vec2(0);
  }
  primaryDown = false;
  wheel = Vec2(0);
  typed.clear();
  droppedFiles.clear();

  const bool nobodyLeads = primaryFinger < 0;

  const auto frames = std::exchange(framesToShare, std::max(framesToShare - 1, 1));
  // Rounded up, so that the last frame takes all that is left: 7 events among 3 frames go as 3, 2
  // and 2 if no more come.
  const auto rest = events.begin() + (std::ssize(events) + frames - 1) / frames;

  // A finger begins and ends in different frames, however quick the tap was:
  // what would hide the other edge waits for the next frame.
  std::vector<InputEvent> later;
  for (InputEvent& event : std::ranges::subrange(events.begin(), rest)) {
    // Once an event of a finger waits, its later ones wait too, or they would overtake it.
    const bool waits = std::any_of(later.begin(), later.end(), [&](const InputEvent& other) {
      return other.finger == event.finger;
    });
    if (event.kind >= InputEvent::Kind::KeyDown) {
      if (event.kind == InputEvent::Kind::Wheel)
        wheel += event.position;
      else if (event.kind == InputEvent::Kind::File)
        droppedFiles.push_back(std::move(event.text));
      else
        typed.push_back(std::move(event));
    } else if (waits || !Apply(event)) {
      later.push_back(std::move(event));
    }
  }
  std::move(rest, events.end(), std::back_inserter(later));
  events = std::move(later);

  // Two thumbs: the one that stays and moves takes over from the one that was lifted.
  const auto moves = std::find_if(touches.begin(), touches.end(), [](const Touch& touch) {
    return touch.phase == TouchPhase::Moved;
  });
  // A leader lifted in this very frame still counts here, so another finger takes over one frame
  // later at the earliest.
  if (!nobodyLeads || primaryFinger >= 0 || moves == touches.end()) return;
  primaryFinger = moves->finger;
  primaryPosition = moves->position;
  primaryHeld = true;
}

bool Input::Apply(const InputEvent& event) {
  if (event.finger == 0) pointerPosition = event.position;
  const auto touch = std::find_if(touches.begin(), touches.end(),
                                  [&](const Touch& t) { return t.finger == event.finger; });
  const bool primary = event.finger == primaryFinger;
  if (event.kind == InputEvent::Kind::Down) {
    if (touch != touches.end()) return !HasEnded(*touch);  // its next touch has to wait
    touches.push_back({event.finger, event.position, Vec2(0), TouchPhase::Began});
    if (primaryFinger < 0) {
      primaryFinger = event.finger;
      primaryPosition = event.position;
      primaryDown = primaryHeld = true;
    }
    return true;
  }

  if (primary) primaryPosition = event.position;
  if (touch == touches.end() || HasEnded(*touch)) return true;
  const bool ends = event.kind != InputEvent::Kind::Move;
  // Down, up and down again of one finger in a single frame are thus seen as Began, Ended and
  // Began in three frames.
  if (ends && touch->phase == TouchPhase::Began) return false;
  touch->delta += event.position - touch->position;
  touch->position = event.position;
  if (!ends) {
    // A touch that began in this frame stays Began even when it moves; only its delta tells of the
    // way.
    if (touch->phase == TouchPhase::Stationary) touch->phase = TouchPhase::Moved;
    return true;
  }
  touch->phase = event.kind == InputEvent::Kind::Up ? TouchPhase::Ended : TouchPhase::Canceled;
  if (primary) {
    primaryFinger = -1;
    primaryHeld = false;
  }
  return true;
}

Vec2 Input::PrimaryDelta() const {
  const auto leads = std::ranges::find(touches, primaryFinger, &Touch::finger);
  return leads == touches.end() ? Vec2(0) : leads->delta;
}

bool Input::KeyDown(std::string_view key) const {
  return (!textFocus || key == "Escape") &&
         std::any_of(typed.begin(), typed.end(), [&](const InputEvent& event) {
           return event.kind == InputEvent::Kind::KeyDown && event.text == key;
         });
}

}  // namespace skip
