#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Listeners.h"

namespace skip {

// Hooks code into the frames of any object, for those who are no component
// themselves: a window's countdown, the queue of toasts.
class UpdateDispatcher : public Component {
 public:
  // That of the object, made when it has none; none for no object.
  static UpdateDispatcher* Attach(Ref<Object> object);

  Listeners<> OnUpdate;

  // Runs the action in the frame after so many others, in place of one that waits for its own.
  void DoOnNextFrame(std::function<void()> action, int frames);

  void OnFrame() override { OnUpdate.Tell(); }

 private:
  SequenceHandle counting;
};

}  // namespace skip
