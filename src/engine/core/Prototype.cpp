/*
 * Makes living objects out of templates. A copy is built in two steps: CopyAsleep builds the tree,
 * copies the fields and attaches it without running hooks, and WakeUp marks it born and runs them.
 * Between the two, callers can place it. Templates reads each path once and keeps the result, even
 * a failed one.
 */
#include "engine/core/Prototype.h"

#include <algorithm>
#include <unordered_map>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Pool.h"
#include "engine/core/PrototypeReader.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "engine/files/Files.h"
#include "engine/ui/Rect.h"

namespace skip {

class Prototype::CopiedTwins : public Twins {
 public:
  // Finds the copy that stands for an original; null for what lies outside the copied tree.
  Object* Of(Object* original) const override {
    const auto found = objects.find(original);
    return found == objects.end() ? nullptr : found->second;
  }
  Component* Of(Component* original) const override {
    const auto found = components.find(original);
    return found == components.end() ? nullptr : found->second;
  }
  std::unordered_map<const Object*, Object*> objects;
  std::unordered_map<const Component*, Component*> components;
};

Prototype::~Prototype() {
  // The shelf is found by the root's address, so the pool must let go before the root is deleted.
  if (EngineExists() && engine().pool) engine().pool->Forget(*root);
  delete root;
}

Template Prototype::Read(std::string_view json, const std::string& name) {
  std::shared_ptr<Prototype> made(new Prototype);
  made->name = name;
  // Owned by the prototype from the start, so a reader that throws leaves no half-built tree
  // behind. With no scene and never born, it cannot become active.
  made->root = new Object(name);
  PrototypeReader(name).Read(json, *made->root);
  return made;
}

// Writes the members directly, since nothing here may run a hook yet. What Withhold has set is not
// taken over.
void Prototype::CopyTree(const Object& from, Object& to, CopiedTwins& twins) {
  twins.objects[&from] = &to;
  to.tag = from.tag;
  to.layer = from.layer;
  to.activeSelf = from.activeSelf;
  to.survives = from.survives;
  to.localPosition = from.localPosition;
  to.localRotation = from.localRotation;
  to.localScale = from.localScale;
  if (from.rect) {
    to.rect = std::make_unique<Rect>(to);
    to.rect->CopyFrom(*from.rect);
  }
  for (const auto& component : from.components) {
    std::unique_ptr<Component> copy = component->type->Make();
    copy->owner = &to;
    copy->SetType(*component->type);
    copy->enabledFlag = component->enabledFlag;
    twins.components[component.get()] = copy.get();
    to.components.push_back(std::move(copy));
  }
  for (const Object* child : from.children) {
    auto* copy = new Object(child->name);
    copy->parent = &to;
    to.children.push_back(copy);
    CopyTree(*child, *copy, twins);
  }
}

Object& Prototype::CopyAsleep(const Object& original, Object* parent) {
  CopiedTwins twins;
  auto* copy = new Object(original.name);
  CopyTree(original, *copy, twins);
  // Only now does each object and component have its twin. A field of the first child may refer to
  // the second, which did not exist when the first was copied.
  for (const auto& [from, to] : twins.components) from->type->CopyFields(*from, *to, twins);
  copy->Attach(parent);
  return *copy;
}

void Prototype::WakeUp(Object& object) {
  // Must come first: SpreadActive keeps whatever is not born inactive.
  object.SetBorn();
  object.RefreshActive();
}

Object& Prototype::Instantiate(Object* parent) const { return Copy(*root, parent); }

Object& Prototype::Instantiate(Object* parent, const Vec3& position, const Quat& rotation) const {
  Object& copy = CopyAsleep(*root, parent);
  copy.SetLocalPosition(position);
  copy.SetLocalRotation(rotation);
  WakeUp(copy);
  return copy;
}

Object& Prototype::Copy(const Object& original, Object* parent) {
  Object& copy = CopyAsleep(original, parent);
  WakeUp(copy);
  return copy;
}

// --- Templates

Template Templates::Load(const std::string& path) {
  const auto known = loaded.find(path);
  if (known != loaded.end()) return known->second;
  Template made;
  // Guests bring templates of their own, too: those have nothing below them.
  if (Exists(path))
    Guarded("templates/" + path, [&] {
      // A path that only guests provide starts from an empty object, over which the reader lays
      // their files.
      made = Prototype::Read(engine().package->Text("templates/" + path).value_or("{}"), path);
    });
  else
    Log::Error("templates/" + path + ": there is no such template");
  // An empty result is kept, too, so a missing or broken template is not tried and logged at each
  // call.
  loaded.emplace(path, made);
  return made;
}

bool Templates::Exists(const std::string& path) const {
  const Package& package = *engine().package;
  return loaded.contains(path) || package.Exists("templates/" + path) ||
         std::any_of(guests.begin(), guests.end(), [&](const std::string& guest) {
           return package.Exists("templates/guests/" + guest + "/" + path);
         });
}

void Templates::Put(const std::string& path, Template made) { loaded[path] = std::move(made); }
void Templates::Forget(std::string_view folder) { ForgetFolder(loaded, folder); }

}  // namespace skip
