#pragma once

#include <functional>
#include <utility>

#include "engine/core/Component.h"
#include "engine/core/Listeners.h"

namespace skip {

// Hooks code into the frames of any object, for those who are no component
// themselves: a window's countdown, the queue of toasts.
class UpdateDispatcher : public Component {
 public:
  // That of the object, made when it has none; none for no object.
  static UpdateDispatcher* Attach(Ref<Object> object);

  Listeners<> OnUpdate, OnLateUpdate;

  // Each of these keeps one action. A later call replaces it, also for the earlier ones that
  // still wait: then it runs once for each.
  void DoInvoke(std::function<void()> action, float delay) {
    After(delay, invoked, std::move(action));
  }
  void RunSequence(std::function<void()> action, float wait) {
    After(wait, waited, std::move(action));
  }
  SequenceHandle RunSequence(Sequence sequence) { return Run(std::move(sequence)); }

  // Runs the action in the frame after so many others, in place of one that waits for its own;
  // after none it never runs.
  void DoOnNextFrame(std::function<void()> action, int frames);

  void OnFrame() override { OnUpdate.Tell(); }
  void OnLateStep() override { OnLateUpdate.Tell(); }

 private:
  void After(float seconds, std::function<void()>& kept, std::function<void()> action);
  std::function<void()> invoked, waited;
  SequenceHandle counting;
};

// Runs what others have put in: when it is created, and in the first frame in which its
// object is active.
class MonoEvent : public Component {
 public:
  std::function<void()> onCreated, onStarted;
  void OnCreated() override {
    if (onCreated) onCreated();
  }
  void OnStarted() override {
    if (onStarted) onStarted();
  }
};

}  // namespace skip
