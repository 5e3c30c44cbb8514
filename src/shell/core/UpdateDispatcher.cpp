#include "shell/core/UpdateDispatcher.h"

#include <utility>

#include "engine/core/Engine.h"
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
  counting.Stop();
  counting = engine().schedule->Start(*this, AfterFrames(frames), Schedule::WhenHidden::Waits);
  return *this;
}

Sequence UpdateDispatcher::AfterFrames(int frames) {
  for (int frame = 0; frame <= frames; ++frame) co_await NextFrame{};
  for (Action* action : {&next, &complete})
    if (const Action due = std::exchange(*action, nullptr)) due();
}

}  // namespace skip
