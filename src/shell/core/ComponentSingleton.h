#pragma once

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"

namespace skip {

// Whether the one component of a kind stays when scenes are replaced. Those of
// a song (the road, the pebble, the beat lines) end with it.
enum class SingletonLife { Game, Scene };

// A component of which there is one: Clocks::Instance() finds it in the loaded
// scenes or makes it. A second one removes itself when it is created.
//
// Two moments to override: OnInstance comes to each component that becomes the
// one, in place of OnCreated; Init once a run, so that the second song's road
// does not get it again.
template <class T, SingletonLife life = SingletonLife::Game>
class ComponentSingleton : public Component {
 public:
  static T& Instance();
  // None, where nobody has made it yet.
  static T* Find() { return shared().instance.Get(); }

  void OnCreated() final;
  void OnDestroyed() final {
    if (Find() == this) shared().instance = nullptr;
  }

 protected:
  virtual void Init() {}
  virtual void OnInstance() {}

 private:
  struct Shared {
    Ref<T> instance;
    bool initialised = false;
  };
  static Shared& shared() { return engine().Own<Shared>(); }
  static void InitOnce();
};

template <class T, SingletonLife life>
T& ComponentSingleton<T, life>::Instance() {
  if (!Find()) {
    T* found = engine().world->FindComponent<T>();
    if (!found) {
      Object& object = Object::Create(ComponentType::Of(typeid(T)).Name());
      if (life == SingletonLife::Game) object.SurviveSceneLoads();
      found = &object.Add<T>();
    }
    shared().instance = found;
    InitOnce();
  }
  return *shared().instance;
}

template <class T, SingletonLife life>
void ComponentSingleton<T, life>::OnCreated() {
  if (Find() && Find() != this) return Destroy();
  shared().instance = static_cast<T*>(this);
  InitOnce();
  OnInstance();
}

template <class T, SingletonLife life>
void ComponentSingleton<T, life>::InitOnce() {
  if (std::exchange(shared().initialised, true)) return;
  if (life == SingletonLife::Game) shared().instance->object().SurviveSceneLoads();
  shared().instance->Init();
}

}  // namespace skip
