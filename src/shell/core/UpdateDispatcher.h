#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Listeners.h"

namespace skip {

// Hooks code into the frames of any object, for those who are no component
// themselves: a window's countdown, the queue of toasts.
class UpdateDispatcher : public Component {
 public:
  using Action = std::function<void()>;
  // That of the object, made when it has none; none for no object.
  static UpdateDispatcher* Attach(Ref<Object> object);

  Listeners<> OnUpdate, OnLateUpdate;

  // These two keep one action each: a later call before the time has come
  // replaces the action of the earlier, and both run it.
  void DoInvoke(Action action, float delay);
  void RunSequence(Action action, float waitTime);
  SequenceHandle RunSequence(Sequence sequence) { return Run(std::move(sequence)); }

  // Runs the action in the frame after so many others, then that of OnComplete.
  UpdateDispatcher& DoOnNextFrame(Action action, int frames);
  void OnComplete(Action action) { complete = std::move(action); }

  void OnFrame() override { OnUpdate.Tell(); }
  void OnLateStep() override { OnLateUpdate.Tell(); }

 private:
  Sequence AfterFrames(int frames);
  SequenceHandle counting;
  Action invoked, waited, next, complete;
};

// Runs what others have put in when it is created and when it starts.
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
