#include "ui/widgets/EventTriggerListener.h"

#include "engine/core/Registered.h"

namespace skip {

static const Registered<EventTriggerListener> registered{"EventTriggerListener"};

EventTriggerListener& EventTriggerListener::Get(Object& control) {
  return control.Ensure<EventTriggerListener>();
}

}  // namespace skip
