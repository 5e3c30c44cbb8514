/*
 * Lends out copies of objects and takes them back instead of destroying them. Each original has a
 * shelf of idle copies, which wait switched off under a hidden root; Take brings one out, places
 * it and activates it last, and Recycle goes the opposite way. A second map tells which shelf a
 * copy belongs to.
 */
#include "engine/core/Pool.h"

#include <algorithm>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Tween.h"

namespace skip {

// The copies of one original. A copy that was destroyed from outside is
// noticed by its dead reference and forgotten.
struct Pool::Shelf {
  const Object* original;
  // Taken when the shelf is made; later changes to the original's scale do not reach it.
  Vec3 scale;
  std::vector<Ref<Object>> idle;
};

Pool::Pool() = default;
Pool::~Pool() = default;

Object& Pool::HiddenRoot() {
  if (!hiddenRoot) {
    Object& root = Object::Create("pool");
    root.SetActive(false);
    root.SurviveSceneLoads();
    hiddenRoot = &root;
  }
  return *hiddenRoot;
}

Pool::Shelf& Pool::ShelfOf(const Object& original) {
  // Shelves are held by pointer, so that those in `owned` stay valid when the map grows.
  std::unique_ptr<Shelf>& shelf = shelves[&original];
  if (!shelf) shelf = std::make_unique<Shelf>(Shelf{&original, original.LocalScale(), {}});
  original.copiedByPool = true;
  return *shelf;
}

Object* Pool::Spawn(const Template& original, Object* parent, const Vec3& position,
                    const Quat& rotation) {
  return original ? Take(ShelfOf(original->Original()), parent, position, rotation) : nullptr;
}

Object* Pool::Spawn(Object& original, Object* parent, const Vec3& position, const Quat& rotation) {
  return Take(ShelfOf(original), parent, position, rotation);
}

Object* Pool::Take(Shelf& shelf, Object* parent, const Vec3& position, const Quat& rotation) {
  Object* copy = nullptr;
  while (!copy && !shelf.idle.empty()) {
    copy = shelf.idle.back().Get();
    shelf.idle.pop_back();
  }
  if (!copy) copy = &MakeIdle(shelf);
  copy->SetLocalScale(shelf.scale);
  // The copy is still switched off here, so its hooks first run at SetActive, with the place
  // complete.
  copy->SetParent(parent, Keep::Local);
  copy->SetLocalPosition(position);
  copy->SetLocalRotation(rotation);
  copy->SetActive(true);
  return copy;
}

Object& Pool::MakeIdle(Shelf& shelf) {
  Object& copy = Prototype::CopyAsleep(*shelf.original, &HiddenRoot());
  // Set before WakeUp, so that the copy is born without running OnEnabled, and stays off when Take
  // moves it out from under the hidden root.
  copy.activeSelf = false;
  Prototype::WakeUp(copy);
  owned[&copy] = {&copy, &shelf};
  return copy;
}

void Pool::Prepare(const Template& original, int count) {
  if (!original) return;
  Shelf& shelf = ShelfOf(original->Original());
  while (static_cast<int>(shelf.idle.size()) < count) shelf.idle.push_back(&MakeIdle(shelf));
}

void Pool::Recycle(Object* copy) {
  if (!copy || !copy->Alive()) return;
  const auto known = owned.find(copy);
  // A new object may have the address of a dead copy; the Ref tells them apart.
  if (known == owned.end() || known->second.copy != copy) {
    copy->Destroy();
    return;
  }
  if (copy->Parent() == &HiddenRoot()) return;
  engine().tweens->KillAllBelow(*copy);
  copy->SetActive(false);
  copy->SetParent(&HiddenRoot(), Keep::Local);
  known->second.shelf->idle.push_back(copy);
  if (owned.size() > 4096)
    std::erase_if(owned, [](const auto& entry) { return !entry.second.copy; });
}

void Pool::Forget(const Object& original) {
  const auto found = shelves.find(&original);
  if (found == shelves.end()) return;
  for (const Ref<Object>& copy : found->second->idle)
    if (copy) copy->Destroy();
  // Copies still in use become strangers to the pool, and Recycle will destroy them. These entries
  // point to the shelf, so they go before it does.
  std::erase_if(owned,
                [&](const auto& entry) { return entry.second.shelf == found->second.get(); });
  shelves.erase(found);
}

void Pool::Clear() {
  // The list is emptied before anything is destroyed. Shelves stay, and copies in use may still
  // come back to them.
  for (const auto& [original, shelf] : shelves)
    for (const Ref<Object>& copy : std::exchange(shelf->idle, {}))
      if (copy) copy->Destroy();
}

}  // namespace skip
