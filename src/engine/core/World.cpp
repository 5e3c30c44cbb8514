/*
 * Keeps the loaded scenes and takes their components through the frame. Requests to load or unload
 * only queue up; EndFrame carries them out, then frees the buried objects and components. A new
 * component waits in toStart until StartNew starts it and enters it in the lists that FixedStep,
 * Frame and LateStep walk. The first scene is the persistent one: it stays in front, and the loops
 * that unload rely on that.
 */
#include "engine/core/World.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/files/Files.h"

namespace skip {

namespace {
constexpr const char* kPersistent = "";  // the name of the scene that is never unloaded
}

// The components that one step visits, by the priority of their class, then by
// age. Changes during a visit show from the next one on.
struct World::Visits {
  struct Entry {
    int priority;
    std::uint64_t age;
    Component* component;
    bool operator<(const Entry& other) const {
      return priority != other.priority ? priority < other.priority : age < other.age;
    }
  };
  std::vector<Entry> entries, joining;
  bool gaps = false;

  void Add(const Entry& entry) { joining.push_back(entry); }
  void Remove(const Entry& entry) {
    // The binary search needs the key the entry was added with, so priority and age must not
    // change while a component is listed.
    const auto found = std::lower_bound(entries.begin(), entries.end(), entry);
    if (found != entries.end() && found->component == entry.component) {
      // Emptied rather than erased, since a visit may be walking this list by index. The entry
      // keeps its key, so the order still holds for later searches.
      found->component = nullptr;
      gaps = true;
    }
    std::erase_if(joining, [&](const Entry& e) { return e.component == entry.component; });
  }
  // The one place where entries shrinks or grows, so it must not run during a visit of the same
  // list. Only the newcomers are sorted, then merged into what is in order already.
  void Settle() {
    if (gaps) std::erase_if(entries, [](const Entry& entry) { return !entry.component; });
    gaps = false;
    if (joining.empty()) return;
    std::sort(joining.begin(), joining.end());
    const auto middle = static_cast<std::ptrdiff_t>(entries.size());
    entries.insert(entries.end(), joining.begin(), joining.end());
    std::inplace_merge(entries.begin(), entries.begin() + middle, entries.end());
    joining.clear();
  }
};

World::World()
    : fixedVisits(std::make_unique<Visits>()),
      frameVisits(std::make_unique<Visits>()),
      lateVisits(std::make_unique<Visits>()) {
  // Must be the first: IsLoaded, Carry and UnloadNow count on finding it at the front.
  scenes.push_back(std::make_unique<Scene>(kPersistent));
  active = scenes.front().get();
}

World::~World() { Clear(); }

// --- scenes

SceneLoad World::Load(const std::string& sceneName) { return Plan(Change::Replace, sceneName); }
SceneLoad World::LoadOnTop(const std::string& sceneName) {
  return Plan(Change::AddOnTop, sceneName);
}
void World::Unload(const std::string& sceneName) { Plan(Change::Remove, sceneName); }

SceneLoad World::Plan(Change::Kind kind, const std::string& sceneName) {
  SceneLoad load;
  // Shared by the caller's handle and the queued change. It stays pending until Carry writes the
  // outcome.
  load.state = std::make_shared<SceneLoad::State>(SceneLoad::State::Pending);
  changes.push_back({kind, sceneName, load.state});
  return load;
}

bool World::IsLoaded(std::string_view sceneName) const {
  return std::any_of(scenes.begin() + 1, scenes.end(),
                     [&](const auto& scene) { return scene->Name() == sceneName; });
}

Scene& World::ActiveScene() { return *active; }

bool World::MakeActive(std::string_view sceneName) {
  // A scene that is being unloaded is refused, so a hook that runs meanwhile cannot make it active
  // again.
  for (const auto& scene : scenes)
    if (scene->Name() == sceneName && !scene->leaving) {
      active = scene.get();
      return true;
    }
  return false;
}

void World::Carry(Change& change) {
  if (change.kind == Change::Remove) {
    // Starts at 1 to spare the persistent scene. Of several scenes with this name only the one
    // loaded first goes.
    for (std::size_t i = 1; i < scenes.size(); ++i)
      if (scenes[i]->Name() == change.scene) {
        UnloadNow(*scenes[i]);
        break;
      }
    return;
  }
  // Read first: a scene that does not exist must not cost the player the one on the screen.
  std::vector<Template> roots;
  const bool found = Guarded("scenes/" + change.scene, [&] { roots = ReadScene(change.scene); });
  if (!found) {
    *change.state = SceneLoad::State::Failed;
    return;
  }
  if (change.kind == Change::Replace)
    while (scenes.size() > 1) UnloadNow(*scenes.back());

  // True when only the persistent scene is there, as after Replace; the new scene then stays
  // active. Otherwise it is active only while its objects are made and woken, and the earlier one
  // takes over again.
  const bool first = scenes.size() == 1;
  scenes.push_back(std::make_unique<Scene>(change.scene));
  Scene& scene = *scenes.back();
  const Ref<Scene> before = active;
  active = &scene;
  std::vector<Ref<Object>> made;
  for (const Template& root : roots)
    made.push_back(&Prototype::CopyAsleep(root->Original(), nullptr));
  // Woken only after all roots have been made, so a waking object can find the others. Waking one
  // may destroy another, hence the references and the check.
  for (const Ref<Object>& root : made)
    if (root) Prototype::WakeUp(*root);
  if (!first && before) active = before;
  *change.state = SceneLoad::State::Loaded;
}

std::vector<Template> World::ReadScene(const std::string& sceneName) {
  const auto text = engine().package->Text("scenes/" + sceneName);
  if (!text) throw AuthoredError("there is no such scene");
  // The flags ask for exceptions and allow comments. What is thrown here, or for a missing
  // "objects", reaches the guard in Carry, which reports the load as failed before anything has
  // been unloaded.
  const auto json = nlohmann::ordered_json::parse(*text, nullptr, true, true);
  std::vector<Template> roots;
  for (const auto& root : json.at("objects"))
    roots.push_back(Prototype::Read(root.dump(), "scenes/" + sceneName));
  return roots;
}

void World::UnloadNow(Scene& scene) {
  scene.leaving = true;
  Scene& persistent = *scenes.front();
  // Takes the front root anew each turn, as destroying one may change the list. The loop ends only
  // because Destroy takes the root out of it.
  while (!scene.roots.empty()) {
    Object* root = scene.roots.front();
    if (root->survives) {
      scene.roots.erase(scene.roots.begin());
      root->scene = &persistent;
      persistent.roots.push_back(root);
    } else {
      root->Destroy();
    }
  }
  const auto at =
      std::find_if(scenes.begin(), scenes.end(), [&](const auto& s) { return s.get() == &scene; });
  const bool wasActive = active == &scene;
  // Keeps the scene alive to the end of this function, while the list and the active scene are put
  // right.
  std::unique_ptr<Scene> gone = std::move(*at);
  scenes.erase(at);
  if (wasActive) active = scenes.back().get();
}

Object* World::Find(std::string_view objectName) const {
  // Searches depth first. An inactive object hides all below it, even active children. The lambda
  // gets itself as an argument because it cannot name itself in its own initialiser.
  const auto search = [&](const auto& self, Object& object) -> Object* {
    if (!object.IsActive()) return nullptr;
    if (object.Name() == objectName) return &object;
    for (Object* child : object.Children())
      if (Object* found = self(self, *child)) return found;
    return nullptr;
  };
  for (const auto& scene : scenes)
    for (Object* root : scene->roots)
      if (Object* found = search(search, *root)) return found;
  return nullptr;
}

// --- the walk

void World::Enlist(Component& component) {
  // StartNew calls this again once the component counts as started, and only then do the lists get
  // it.
  if (!component.started) {
    toStart.push_back(&component);
    return;
  }
  const Visits::Entry entry{component.type->Priority(), component.age, &component};
  if (!(component.skipped & Fixed)) fixedVisits->Add(entry);
  if (!(component.skipped & EachFrame)) frameVisits->Add(entry);
  if (!(component.skipped & Late)) lateVisits->Add(entry);
}

void World::Delist(Component& component) {
  // One that has not started is in no list; StartNew passes over it if it is not running by then.
  if (!component.started) return;
  for (const Step step : {Fixed, EachFrame, Late}) StopVisiting(component, step);
}

void World::StopVisiting(Component& component, std::uint8_t step) {
  Visits& visits = step == Fixed ? *fixedVisits : step == EachFrame ? *frameVisits : *lateVisits;
  visits.Remove({component.type->Priority(), component.age, &component});
}

void World::Visit(Visits& visits, void (Component::*hook)(), const char* hookName) {
  visits.Settle();
  // Newcomers go to joining, so entries keeps its size during the walk. A component removed by an
  // earlier hook shows as null, and one that throws does not keep the rest from their turn.
  for (std::size_t i = 0, end = visits.entries.size(); i < end; ++i) {
    Component* component = visits.entries[i].component;
    if (!component) continue;
    try {
      (component->*hook)();
    } catch (...) {
      Log::Caught(component->TypeName() + " of '" + component->object().Name() + "', " + hookName);
    }
  }
}

void World::StartNew() {
  // Components that appear while others start go to the emptied list and wait for the next call,
  // so the loop below is not disturbed.
  starting.swap(toStart);
  // Must precede the sort, which reads the age through each reference.
  std::erase(starting, nullptr);
  std::ranges::sort(starting, {}, [](const Ref<Component>& one) { return one->age; });
  for (const Ref<Component>& reference : starting) {
    Component* component = reference.Get();
    // An earlier start may have destroyed or stopped this one, and a component queued twice must
    // start once.
    if (!component || component->started || !component->running) continue;
    // Set before Enlist, which would otherwise queue the component again.
    component->started = true;
    Enlist(*component);
    Guarded(component->TypeName(), [&] { component->OnStarted(); });
    if (component->running) Guarded(component->TypeName(), [&] { component->OnPause(false); });
  }
  starting.clear();
}

void World::FixedStep() { Visit(*fixedVisits, &Component::OnFixedStep, "fixed step"); }
void World::Frame() { Visit(*frameVisits, &Component::OnFrame, "frame"); }
void World::LateStep() { Visit(*lateVisits, &Component::OnLateStep, "late step"); }

template <class Action>
void World::TellAll(Action action) {
  // Gathered as references first, because a hook may destroy components that have not been told
  // yet.
  std::vector<Ref<Component>> all;
  for (Component* component : FindComponents<Component>()) all.push_back(component);
  for (const Ref<Component>& reference : all)
    if (Component* component = reference.Get(); component && component->running)
      Guarded(component->TypeName(), [&] { action(*component); });
}

void World::Pause(bool paused) {
  TellAll([paused](Component& component) { component.OnPause(paused); });
}
void World::Focus(bool focused) {
  TellAll([focused](Component& component) { component.OnFocus(focused); });
}
void World::Quit() {
  TellAll([](Component& component) { component.OnQuit(); });
}

void World::EndFrame() {
  // A scene's hooks may ask for further changes; those belong to the next frame.
  std::vector<Change> now = std::move(changes);
  changes.clear();
  for (Change& change : now) Carry(change);

  // Destructors may bury more, so this repeats until both lists are empty. The dead objects are
  // moved out first, which lets graveyard grow while they are deleted.
  while (!graveyard.empty() || !componentGraveyard.empty()) {
    const std::vector<Object*> dead = std::move(graveyard);
    graveyard.clear();
    componentGraveyard.clear();
    for (Object* object : dead) delete object;
  }
}

void World::Bury(Object* object) { graveyard.push_back(object); }
void World::BuryComponent(std::unique_ptr<Component> component) {
  componentGraveyard.push_back(std::move(component));
}

void World::Clear() {
  changes.clear();
  while (scenes.size() > 1) UnloadNow(*scenes.back());
  // Comes after the other scenes, whose surviving roots have moved here. Here they are destroyed
  // as well, whether they survive unloading or not.
  if (!scenes.empty())
    while (!scenes.front()->roots.empty()) scenes.front()->roots.back()->Destroy();
  toStart.clear();
  EndFrame();
}

}  // namespace skip
