#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Sequence.h"

namespace skip {

class ComponentType;
class Object;
struct DelayHandle;

// A piece of behaviour on an object. Derive from it, override the moments you
// care for, and register the class (Registered.h) so that templates know it.
//
// Created and Enabled run inside the call that makes the object; Started waits
// for the first frame in which the object is active; then come the steps.
class Component : public Mortal {
 public:
  Object& object() const { return *owner; }
  // This component as a T, a class or an interface; null if it is none. A dynamic_cast, but
  // every class is asked only once for all its components: a frame asks thousands of times.
  template <class T>
  T* As() const;
  // The class's registered name, the same in every version of the game.
  const std::string& TypeName() const;

  bool IsEnabled() const { return enabledFlag; }
  void SetEnabled(bool enabled);
  // On, and its object active in the hierarchy.
  bool IsActiveAndEnabled() const { return running; }
  // Removes this component alone, at once.
  void Destroy();

  // Runs a sequence that ends with this component, or when its object is
  // switched off. The first step runs inside the call.
  SequenceHandle Run(Sequence sequence);
  void StopSequences();

  // One action after so many scaled seconds, never inside the call nor in the
  // same frame. It comes also while the object is switched off, and is dropped with it.
  DelayHandle In(float seconds, std::function<void()> action);
  // First run after `delay` (0: at once), then every `period`; missed runs are made up. count 0:
  // endless.
  DelayHandle Every(float delay, float period, std::function<void()> action, int count = 0);
  bool HasPendingCalls() const;
  void CancelCalls();

  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  virtual void OnStarted() {}
  // The base versions of the steps take the component off the list of visits.
  virtual void OnFixedStep();
  virtual void OnFrame();
  virtual void OnLateStep();
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  // The game was hidden or minimised (true), or is back (false); also called
  // once with false right after OnStarted.
  virtual void OnPause(bool) {}
  virtual void OnFocus(bool) {}
  virtual void OnQuit() {}

 private:
  friend class Object;
  friend class World;
  friend class Prototype;
  friend class PrototypeReader;
  friend class Schedule;

  void Wake();            // OnCreated, at the first activation
  void RefreshRunning();  // OnEnabled or OnDisabled, when it has changed
  void End();             // OnDisabled, OnDestroyed, and no more
  void Skip(std::uint8_t step);

  void SetType(const ComponentType& itsType);

  Object* owner = nullptr;
  const ComponentType* type = nullptr;
  std::uint32_t typeNumber = 0;  // 0: not known yet
  std::uint64_t age = 0;
  bool enabledFlag = true;
  bool created = false;
  bool running = false;  // between OnEnabled and OnDisabled
  bool started = false;
  bool ending = false;
  bool ranSequence = false;
  std::uint8_t skipped = 0;  // steps that the class does not override, found out by the first visit
};

// Where the T lies in the components of one class.
struct KnownCast {
  enum { Unasked, None, Found } answer = Unasked;
  std::int32_t bytes = 0;  // from the component on
};
template <class T>
inline std::vector<KnownCast> castsTo;  // by the class's number

template <class T>
T* Component::As() const {
  auto* const self = const_cast<Component*>(this);
  if (typeNumber == 0) return dynamic_cast<T*>(self);
  if (castsTo<T>.size() <= typeNumber) castsTo<T>.resize(typeNumber + 1);
  KnownCast& cast = castsTo<T>[typeNumber];
  auto* const start = reinterpret_cast<std::byte*>(self);
  if (cast.answer == KnownCast::Unasked) {
    T* const found = dynamic_cast<T*>(self);
    cast.answer = found ? KnownCast::Found : KnownCast::None;
    if (found) cast.bytes = static_cast<std::int32_t>(reinterpret_cast<std::byte*>(found) - start);
  }
  return cast.answer == KnownCast::None ? nullptr : reinterpret_cast<T*>(start + cast.bytes);
}

}  // namespace skip
