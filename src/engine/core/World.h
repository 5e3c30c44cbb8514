#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"

namespace skip {

class Collider;
class Prototype;

// A loaded scene file: the roots that came with it and what was made in it since.
class Scene : public Mortal {
 public:
  explicit Scene(std::string name) : name(std::move(name)) {}
  const std::string& Name() const { return name; }
  const std::vector<Object*>& Roots() const { return roots; }

 private:
  friend class World;
  friend class Object;
  std::string name;
  std::vector<Object*> roots;
  bool leaving = false;
};

// Follows a scene that is being loaded on top of the others. Done once its
// objects exist and their OnCreated hooks have run, or once it has failed.
class SceneLoad {
 public:
  bool Done() const { return state && *state != State::Pending; }
  bool Failed() const { return state && *state == State::Failed; }

 private:
  friend class World;
  enum class State { Pending, Loaded, Failed };
  std::shared_ptr<State> state;
};

// All loaded scenes and the walk over their components.
class World {
 public:
  World();
  ~World();

  // --- scenes; loads and unloads are carried out at the end of the frame
  // Replaces all scenes; objects that survive scene loads stay.
  // One that does not exist fails and changes nothing.
  SceneLoad Load(const std::string& sceneName);
  SceneLoad LoadOnTop(const std::string& sceneName);
  void Unload(const std::string& sceneName);
  bool IsLoaded(std::string_view sceneName) const;
  // What a scene file holds, without loading it. Fails with AuthoredError and the place.
  static std::vector<std::shared_ptr<const Prototype>> ReadScene(const std::string& sceneName);
  // New objects without a parent belong to the active scene.
  Scene& ActiveScene();
  bool MakeActive(std::string_view sceneName);
  const std::vector<std::unique_ptr<Scene>>& Scenes() const { return scenes; }

  // --- look-ups over all scenes: active objects only
  Object* Find(std::string_view objectName) const;
  template <class T>
  T* FindComponent() const {
    for (const auto& scene : scenes)
      for (Object* root : scene->Roots())
        if (T* found = root->GetBelow<T>()) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> FindComponents(bool includeInactive = false) const {
    std::vector<T*> found;
    for (const auto& scene : scenes)
      for (Object* root : scene->Roots()) root->CollectBelow(found, includeInactive);
    return found;
  }

  // --- the walk, called by the engine in this order
  void StartNew();
  void FixedStep();
  void StepContacts();  // after each fixed step
  void Frame();
  void LateStep();
  void Pause(bool paused);
  void Focus(bool focused);
  void Quit();
  void EndFrame();  // scene changes, then the memory of what was destroyed
  // Destroys everything, persistent objects too.
  void Clear();

 private:
  friend class Object;
  friend class Component;
  friend class Prototype;
  friend class Collider;
  enum Step : std::uint8_t { Fixed = 1, EachFrame = 2, Late = 4 };
  struct Visits;
  struct Change {
    enum Kind { Replace, AddOnTop, Remove } kind;
    std::string scene;
    std::shared_ptr<SceneLoad::State> state;
  };

  std::uint64_t NextAge() { return nextAge++; }
  void Enlist(Component& component);
  void Delist(Component& component);
  void StopVisiting(Component& component, std::uint8_t step);
  static void Visit(Visits& visits, void (Component::*hook)(), const char* hookName);
  template <class Action>
  void TellAll(Action action);
  void Bury(Object* object);
  void BuryComponent(std::unique_ptr<Component> component);

  SceneLoad Plan(Change::Kind kind, const std::string& sceneName);
  void Carry(Change& change);
  void UnloadNow(Scene& scene);

  std::vector<std::unique_ptr<Scene>> scenes;  // the first holds what survives scene loads
  Ref<Scene> active;
  std::vector<Change> changes;
  std::unique_ptr<Visits> fixedVisits, frameVisits, lateVisits;
  std::vector<Ref<Component>> toStart, starting;
  std::vector<Object*> graveyard;
  std::vector<std::unique_ptr<Component>> componentGraveyard;
  std::vector<Collider*> colliders;  // those switched on
  std::uint64_t nextAge = 1;
};

}  // namespace skip
