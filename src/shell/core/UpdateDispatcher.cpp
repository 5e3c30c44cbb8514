#include "shell/core/UpdateDispatcher.h"

#include <utility>

#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"

namespace skip {

static const Registered<UpdateDispatcher> registeredDispatcher{"UpdateDispatcher"};
static const Registered<MonoEvent> registeredEvent{"MonoEvent"};

UpdateDispatcher* UpdateDispatcher::Attach(Ref<Object> object) {
  return object ? &object->Ensure<UpdateDispatcher>() : nullptr;
}

void UpdateDispatcher::DoInvoke(Action action, float delay) {
  invoked = std::move(action);
  In(delay, [this] {
    if (invoked) invoked();
  });
}

void UpdateDispatcher::RunSequence(Action action, float waitTime) {
  waited = std::move(action);
  In(waitTime, [this] {
    if (waited) waited();
  });
}

UpdateDispatcher& UpdateDispatcher::DoOnNextFrame(Action action, int frames) {
  next = std::move(action);
  frame = 0;
  frameTarget = frames;
  return *this;
}

void UpdateDispatcher::OnFrame() {
  OnUpdate.Tell();
  if (frameTarget < 1 || frame++ != frameTarget) return;
  frameTarget = -1;
  for (Action* action : {&next, &complete})
    if (const Action due = std::exchange(*action, nullptr)) due();
}

}  // namespace skip
