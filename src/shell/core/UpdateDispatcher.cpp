#include "shell/core/UpdateDispatcher.h"

#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"

namespace skip {

static const Registered<UpdateDispatcher> registered{"UpdateDispatcher"};

UpdateDispatcher* UpdateDispatcher::Attach(Ref<Object> object) {
  return object ? &object->Ensure<UpdateDispatcher>() : nullptr;
}

static Sequence AfterFrames(int frames, std::function<void()> action) {
  for (int frame = 0; frame <= frames; ++frame) co_await NextFrame{};
  action();
}

void UpdateDispatcher::DoOnNextFrame(std::function<void()> action, int frames) {
  counting.Stop();
  counting = engine().schedule->Start(*this, AfterFrames(frames, std::move(action)),
                                      Schedule::WhenHidden::Waits);
}

}  // namespace skip
