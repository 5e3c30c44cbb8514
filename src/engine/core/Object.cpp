/*
 * Builds and changes the tree of objects: who lies under whom, who is active, who ends, and where
 * things are in the world. Changes of parent, birth or switches end in RefreshActive, which first
 * brings the flags of the subtree in line and only then runs component hooks. World matrices are
 * computed when asked for: setters mark a subtree as moved, and WorldMatrix works it out again
 * from the parent down. Destroying takes an object out of its tree first, then switches it off,
 * ends its parts and hands its memory to the world.
 */
#include "engine/core/Object.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/Text.h"
#include "engine/core/World.h"
#include "engine/ui/Rect.h"

namespace skip {

namespace {

// Components touched by one change of activity. The lists of nested changes
// lie behind one another in one vector, so that a change costs no memory.
class Affected {
 public:
  // Remembers where its own stretch starts. A hook that switches another object opens a nested
  // Affected behind this one, and the destructor cuts the vector back to this point, so they must
  // end in reverse order, as locals do.
  Affected() : begin(All().size()) {}
  ~Affected() { All().resize(begin); }
  static void Add(Component* component) { All().push_back(component); }
  template <class Action>
  void Each(Action action) {
    // The end is fixed before the first hook runs, and entries are reached by index, because a
    // nested change may grow the vector and move its memory. The Ref skips components that a hook
    // destroyed meanwhile.
    for (std::size_t i = begin, end = All().size(); i < end; ++i)
      if (Component* component = All()[i].Get()) action(*component);
  }

 private:
  static std::vector<Ref<Component>>& All() {
    static std::vector<Ref<Component>> all;
    return all;
  }
  std::size_t begin;
};

}  // namespace

Object::Object(std::string name) : name(std::move(name)) {}

Object::~Object() {
  for (Object* child : children) delete child;
}

Object& Object::Create(std::string name, Object* parent) {
  auto* object = new Object(std::move(name));
  object->born = true;
  if (parent) object->layer = parent->layer;
  object->Attach(parent);
  object->RefreshActive();
  return *object;
}

// Only links the object in and leaves its activity as it was; callers run RefreshActive once the
// object stands where it should.
void Object::Attach(Object* newParent) {
  parent = newParent;
  if (parent) {
    parent->children.push_back(this);
  } else {
    scene = &engine().world->ActiveScene();
    scene->roots.push_back(this);
  }
  Rect::NoteChange(*this);
  MarkMoved();
}

// Without a parent there must be a scene, so a template's root, which has neither, must not come
// here.
std::vector<Object*>& Object::Siblings() const { return parent ? parent->children : scene->roots; }

void Object::Detach() {
  Rect::NoteChange(*this);  // as long as it knows on which screen it lies
  std::erase(Siblings(), this);
  parent = nullptr;
  scene = nullptr;
}

void Object::Destroy() {
  if (dying || !Alive()) return;
  dying = true;
  // A template's root has neither parent nor scene and so no list to leave.
  if (parent || scene) Detach();
  // Runs while the components still exist, so that OnDisabled comes before their End.
  RefreshActive();
  Perished();
  if (EngineExists() && engine().world)
    engine().world->Bury(this);
  else
    delete this;
}

void Object::Perished() {
  dying = true;
  // Hooks may take parts and children along, so both lists are walked as copies.
  std::vector<Component*> parts;
  for (const auto& component : components) parts.push_back(component.get());
  for (Component* part : parts) part->End();
  const std::vector<Object*> present = children;
  // A child that a hook destroyed or moved away has another parent by now and is left alone.
  for (Object* child : present)
    if (child->parent == this) child->Perished();
  // The mark is set when the pool makes a shelf for this object, which spares all others the
  // lookup.
  if (copiedByPool) engine().pool->Forget(*this);
  Perish();
}

void Object::DestroyIn(float seconds) {
  engine().schedule->In(*this, seconds, [this] { Destroy(); });
}

void Object::SetActive(bool active) {
  if (activeSelf == active) return;
  activeSelf = active;
  RefreshActive();
}

void Object::Withhold(bool held) {
  if (withheld == held) return;
  withheld = held;
  RefreshActive();
}

// Brings the subtree's activity in line, then runs the hooks: first OnCreated
// for all that wake for the first time, then OnEnabled; or OnDisabled.
void Object::RefreshActive() {
  Affected affected;
  SpreadActive();
  affected.Each([](Component& component) { component.Wake(); });
  affected.Each([](Component& component) { component.RefreshRunning(); });
}

void Object::SpreadActive() {
  const bool inTree = parent ? parent->activeInHierarchy : scene != nullptr;
  const bool active = ActiveSelf() && born && inTree && !dying;
  // A child's state depends on its own flags and its parent's state, so when nothing changes here,
  // nothing changes below and the walk can stop.
  if (active == activeInHierarchy) return;
  activeInHierarchy = active;
  for (const auto& component : components) Affected::Add(component.get());
  for (Object* child : children) child->SpreadActive();
}

void Object::SetBorn() {
  born = true;
  for (Object* child : children) child->SetBorn();
}

void Object::SetLayerOfAll(int number) {
  layer = number;
  for (Object* child : children) child->SetLayerOfAll(number);
}

void Object::SetParent(Object* newParent, Keep keep) {
  if (newParent == parent || dying) return;
  if (newParent && (newParent == this || newParent->IsBelow(*this))) {
    Log::Error("'" + name + "' cannot become a part of something that is a part of it");
    return;
  }
  // Read before Detach, since these three depend on the old parent.
  const Vec3 position = Position();
  const Quat rotation = Rotation();
  const Vec3 scale = WorldScale();
  Detach();
  Attach(newParent);
  if (keep == Keep::World) {
    // Divides out the new parent's scale: a world scale of 6 under a parent of 2 becomes a local
    // 3. An axis on which the parent is 0 keeps the world value instead of dividing by zero.
    const Vec3 around = parent ? parent->WorldScale() : Vec3(1);
    SetLocalScale({around.x ? scale.x / around.x : scale.x, around.y ? scale.y / around.y : scale.y,
                   around.z ? scale.z / around.z : scale.z});
    SetRotation(rotation);
    SetPosition(position);
  }
  // Comes last, so that hooks already see the new place.
  RefreshActive();
}

int Object::SiblingIndex() const {
  const std::vector<Object*>& siblings = Siblings();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  std::vector<Object*>& siblings = Siblings();
  std::erase(siblings, this);
  // Counted without the object itself: among four siblings, index 9 becomes 3, the last place.
  // SetAsLastSibling relies on this, as it passes the full count.
  index = std::clamp(index, 0, static_cast<int>(siblings.size()));
  siblings.insert(siblings.begin() + index, this);
  Rect::NoteChange(*this);
  MarkMoved();
}

void Object::SetAsLastSibling() { SetSiblingIndex(static_cast<int>(Siblings().size())); }

// An object is not below itself, hence the separate test for that in SetParent.
bool Object::IsBelow(const Object& ancestor) const {
  for (const Object* at = parent; at; at = at->parent)
    if (at == &ancestor) return true;
  return false;
}

Object& Object::Root() {
  Object* at = this;
  while (at->parent) at = at->parent;
  return *at;
}

Object* Object::Find(std::string_view path) const {
  const std::size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  for (Object* child : children) {
    if (child->name != first) continue;
    if (slash == std::string_view::npos) return child;
    // Siblings may share a name: for "a/b", if the first "a" has no "b", the search goes on with
    // the next "a".
    if (Object* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Object* Object::Control(std::string_view controlName, bool includeInactive) {
  if (!includeInactive && !activeInHierarchy) return nullptr;
  if (SameWord(name, controlName)) return this;
  for (Object* child : children)
    if (Object* found = child->Control(controlName, includeInactive)) return found;
  return nullptr;
}

const ComponentType& Object::TypeOf(const std::type_info& type) { return ComponentType::Of(type); }

Component& Object::AddComponent(const ComponentType& type) {
  components.push_back(type.Make());
  // The component lives on the heap, so this reference holds even if a hook adds more components
  // and the vector moves. Owner and type are set before the hooks run.
  Component& component = *components.back();
  component.owner = this;
  component.SetType(type);
  component.Wake();
  component.RefreshRunning();
  return component;
}

// --- the place

void Object::MarkMoved() {
  // Whatever lies below a moved object is marked, too, so the walk may stop here. WorldMatrix
  // keeps this true by bringing the parent up to date before it clears its own mark.
  if (moved) return;
  moved = true;
  for (Object* child : children) child->MarkMoved();
}

const Mat4& Object::WorldMatrix() const {
  if (!moved) return world;
  const Mat4* above = parent ? &parent->WorldMatrix() : nullptr;
  // Must come before localPosition is read below; LocalPosition calls WorldMatrix for the sake of
  // this step.
  if (rect) rect->Settle();
  Mat4 local = glm::mat4_cast(localRotation);
  local[0] *= localScale.x;
  local[1] *= localScale.y;
  local[2] *= localScale.z;
  local[3] = Vec4(localPosition, 1);
  world = above ? *above * local : local;
  moved = false;
  return world;
}

const Vec3& Object::LocalPosition() const {
  if (rect) WorldMatrix();
  return localPosition;
}

void Object::SetLocalPosition(const Vec3& position) {
  if (rect) {
    // A rect's place follows from its anchored position, so that is shifted by the same way. From
    // x = 10 to 25 it gains 15, or loses 15 when mirrored; z is kept in localPosition alone.
    const Vec2 way = Vec2(position) - Vec2(LocalPosition());
    rect->anchoredPosition += Vec2(rect->IsMirrored() ? -way.x : way.x, way.y);
  }
  localPosition = position;
  MarkMoved();
}

void Object::SetLocalRotation(const Quat& rotation) {
  localRotation = rotation;
  MarkMoved();
}

void Object::SetLocalScale(const Vec3& scale) {
  localScale = scale;
  MarkMoved();
}

Quat Object::Rotation() const {
  return parent ? parent->Rotation() * localRotation : localRotation;
}

// Multiplies axis by axis up the tree; rotations in between do not enter.
Vec3 Object::WorldScale() const { return parent ? parent->WorldScale() * localScale : localScale; }

void Object::SetPosition(const Vec3& position) {
  SetLocalPosition(parent ? Vec3(glm::inverse(parent->WorldMatrix()) * Vec4(position, 1))
                          : position);
}

void Object::SetRotation(const Quat& rotation) {
  SetLocalRotation(parent ? glm::inverse(parent->Rotation()) * rotation : rotation);
}

void Object::SetForward(const Vec3& direction) {
  const Vec3 z = Normalized(direction);
  if (z == Vec3(0)) return;
  // Straight up or down, the y axis would be parallel to z and the cross product would vanish.
  // With this choice x comes out as (1, 0, 0) for both (0, 1, 0) and (0, -1, 0).
  const Vec3 up = std::abs(z.y) > 0.9999f ? Vec3(0, 0, -z.y) : Vec3(0, 1, 0);
  const Vec3 x = glm::normalize(glm::cross(up, z));
  SetRotation(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

void Object::Translate(const Vec3& way, bool inWorld) {
  SetPosition(Position() + (inWorld ? way : Rotation() * way));
}

void Object::Rotate(const Vec3& degrees) { SetLocalRotation(localRotation * FromEuler(degrees)); }

// Turns place and direction alike: 90 degrees about y around the origin takes (0, 0, 1) to (1, 0,
// 0).
void Object::RotateAround(const Vec3& pivot, const Vec3& axis, float degrees) {
  const Quat turn = glm::angleAxis(glm::radians(degrees), Normalized(axis));
  SetPosition(pivot + turn * (Position() - pivot));
  SetRotation(turn * Rotation());
}

Rect& Object::EnsureRect() {
  if (!rect) {
    rect = std::make_unique<Rect>(*this);
    // Otherwise a matrix computed before the rect existed would still count as current.
    MarkMoved();
  }
  return *rect;
}

}  // namespace skip
