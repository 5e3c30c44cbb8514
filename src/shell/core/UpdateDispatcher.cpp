/*
 * Runs actions after some seconds or frames for code that has no component of its own.
 */
#include "shell/core/UpdateDispatcher.h"

#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"

namespace skip {

static const Registered<UpdateDispatcher> registered{"UpdateDispatcher"};
static const Registered<MonoEvent> registeredEvent{"MonoEvent"};

UpdateDispatcher* UpdateDispatcher::Attach(Ref<Object> object) {
  return object ? &object->Ensure<UpdateDispatcher>() : nullptr;
}

void UpdateDispatcher::After(float seconds, std::function<void()>& kept,
                             std::function<void()> action) {
  kept = std::move(action);
  // Holds a reference, so `kept` must be a member and not a local of the caller.
  In(seconds, [&kept] {
    if (const auto due = kept) due();  // a copy: it may set the next one
  });
}

static Sequence AfterFrames(int frames, std::function<void()> action) {
  // Waits once more than `frames`: with 1 it passes two frames and then acts.
  for (int frame = 0; frame <= frames; ++frame) co_await NextFrame{};
  action();
}

void UpdateDispatcher::DoOnNextFrame(std::function<void()> action, int frames) {
  // Comes before the check, so a call with 0 frames still drops the action that waits.
  counting.Stop();
  if (frames < 1) return;
  counting = engine().schedule->Start(*this, AfterFrames(frames, std::move(action)),
                                      Schedule::WhenHidden::Waits);
}

}  // namespace skip
