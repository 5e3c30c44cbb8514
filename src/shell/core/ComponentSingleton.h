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
// Override Init for what is done once a run, not once a component: the second
// song's road does not get it again. A class that overrides OnCreated or
// OnDestroyed calls the one here first, and asks IsInstance() before it goes on.
template <class T, SingletonLife life = SingletonLife::Game>
class ComponentSingleton : public Component {
 public:
  static T& Instance();
  // None, where nobody has made it yet.
  static T* Find() { return shared().instance.Get(); }
  bool IsInstance() const { return Find() == this; }

  void OnCreated() override;
  void OnDestroyed() override {
    if (IsInstance()) shared().instance = nullptr;
  }

 protected:
  virtual void Init() {}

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
  if (Find() && !IsInstance()) return Destroy();
  shared().instance = static_cast<T*>(this);
  InitOnce();
}

template <class T, SingletonLife life>
void ComponentSingleton<T, life>::InitOnce() {
  if (std::exchange(shared().initialised, true)) return;
  if (life == SingletonLife::Game) shared().instance->object().SurviveSceneLoads();
  shared().instance->Init();
}

}  // namespace skip
