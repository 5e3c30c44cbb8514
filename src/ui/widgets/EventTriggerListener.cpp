/*
 * Hands a press and its release to two handlers each: first the shared onPress with true or false,
 * then the one for that direction with the event.
 */
#include "ui/widgets/EventTriggerListener.h"

#include "engine/core/Registered.h"

namespace skip {

static const Registered<EventTriggerListener> registered{"EventTriggerListener"};

EventTriggerListener& EventTriggerListener::Get(Object& control) {
  return control.Ensure<EventTriggerListener>();
}

void EventTriggerListener::OnEnabled() { Tell(onEnable, object()); }

void EventTriggerListener::OnPress(const PointerEvent& event) {
  Tell(onPress, true);
  Tell(onPointerDown, event);
}

void EventTriggerListener::OnRelease(const PointerEvent& event) {
  Tell(onPress, false);
  Tell(onPointerUp, event);
}

}  // namespace skip
