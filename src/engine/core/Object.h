#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

class Rect;
class Scene;

// Which cameras draw an object.
namespace RenderLayer {
inline constexpr int Scene = 0, UI = 5, Hidden = 10;
}

// What stays when an object moves to another parent.
enum class Keep { World, Local };

// One thing in a scene: a name, a place, children in order, and components
// that make it do something. Scenes own objects; hold a Ref to one you keep.
class Object : public Mortal {
 public:
  // Without a parent it belongs to the active scene.
  static Object& Create(std::string name, Object* parent = nullptr);
  ~Object() override;

  const std::string& Name() const { return name; }
  void SetName(std::string text) { name = std::move(text); }

  // Ends this object and all below it inside the call: no step, event, timer
  // or tween reaches them any more. The memory lives on until the frame ends.
  void Destroy();
  void DestroyIn(float seconds);

  bool ActiveSelf() const { return activeSelf && !withheld; }
  bool IsActive() const { return activeInHierarchy; }
  // What is switched off is neither drawn, stepped, touched nor heard, nor is anything
  // below it. Its sequences end, but for those of windows, which wait; delayed calls,
  // tweens and listeners go on. Switched on again, animators begin anew: what should come
  // back as it was is faded instead.
  void SetActive(bool active);
  // Off whatever SetActive says, for a reason that those who show and hide it need not know.
  void Withhold(bool held);

  int Layer() const { return layer; }
  void SetLayer(int number) { layer = number; }
  void SetLayerOfAll(int number);  // inactive ones included
  // Free words that others can ask for, such as the tag of a thing one can hit.
  std::string tag;

  // --- the tree
  Object* Parent() const { return parent; }
  void SetParent(Object* newParent, Keep keep = Keep::World);
  int ChildCount() const { return static_cast<int>(children.size()); }
  Object& Child(int index) const { return *children.at(index); }
  const std::vector<Object*>& Children() const { return children; }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling();
  bool IsBelow(const Object& ancestor) const;
  Object& Root();
  // As a root it stays when scenes are replaced. Under a parent it lives and dies with that.
  void SurviveSceneLoads() { survives = true; }

  // By exact path of names, "a/b/c", inactive ones included.
  Object* Find(std::string_view path) const;
  // This object or the first below it (depth first) of that name, case ignored.
  Object* Control(std::string_view controlName, bool includeInactive = true);

  // --- components
  template <class T>
  T& Add() {
    return static_cast<T&>(AddComponent(TypeOf(typeid(T))));
  }
  Component& AddComponent(const ComponentType& type);
  template <class T>
  T* Get() const {
    for (const auto& component : components)
      if (T* found = component->As<T>()) return found;
    return nullptr;
  }
  // The one it has, else a new one.
  template <class T>
  T& Ensure() {
    T* known = Get<T>();
    return known ? *known : Add<T>();
  }
  // On this object first, then below it, depth first.
  template <class T>
  T* GetBelow(bool includeInactive = false) const {
    if (!includeInactive && !activeInHierarchy) return nullptr;
    if (T* found = Get<T>()) return found;
    for (Object* child : children)
      if (T* found = child->GetBelow<T>(includeInactive)) return found;
    return nullptr;
  }
  template <class T>
  void CollectBelow(std::vector<T*>& found, bool includeInactive = false) const {
    if (!includeInactive && !activeInHierarchy) return;
    for (const auto& component : components)
      if (T* match = component->As<T>()) found.push_back(match);
    for (Object* child : children) child->CollectBelow(found, includeInactive);
  }
  // On this object or the nearest one above.
  template <class T>
  T* GetAbove() const {
    for (const Object* at = this; at; at = at->parent)
      if (T* found = at->Get<T>()) return found;
    return nullptr;
  }
  const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

  // --- the place
  const Vec3& LocalPosition() const;
  const Quat& LocalRotation() const { return localRotation; }
  const Vec3& LocalScale() const { return localScale; }
  void SetLocalPosition(const Vec3& position);
  void SetLocalX(float x) { SetLocalPosition({x, localPosition.y, localPosition.z}); }
  void SetLocalY(float y) { SetLocalPosition({localPosition.x, y, localPosition.z}); }
  void SetLocalZ(float z) { SetLocalPosition({localPosition.x, localPosition.y, z}); }
  void SetLocalRotation(const Quat& rotation);
  void SetLocalScale(const Vec3& scale);
  void SetLocalScale(float scale) { SetLocalScale(Vec3(scale)); }
  Vec3 LocalEuler() const { return ToEuler(localRotation); }
  void SetLocalEuler(const Vec3& degrees) { SetLocalRotation(FromEuler(degrees)); }

  Vec3 Position() const { return Vec3(WorldMatrix()[3]); }
  Quat Rotation() const;
  Vec3 WorldScale() const;
  void SetPosition(const Vec3& position);
  void SetRotation(const Quat& rotation);
  Vec3 Euler() const { return ToEuler(Rotation()); }
  Vec3 Forward() const { return Rotation() * Vec3(0, 0, 1); }
  void SetForward(const Vec3& direction);
  void Translate(const Vec3& way, bool inWorld = false);
  void Rotate(const Vec3& degrees);
  void RotateAround(const Vec3& pivot, const Vec3& axis, float degrees);
  const Mat4& WorldMatrix() const;

  // The rectangle of a UI object; none for things in the world.
  Rect* GetRect() const { return rect.get(); }
  Rect& EnsureRect();

 private:
  friend class World;
  friend class Prototype;
  friend class Scene;
  friend class Component;
  friend class Rect;
  friend class PrototypeReader;
  friend class Pool;

  explicit Object(std::string name);
  static const ComponentType& TypeOf(const std::type_info& type);
  void Attach(Object* newParent);
  void Detach();
  std::vector<Object*>& Siblings() const;  // itself included
  void RefreshActive();
  void SpreadActive();
  void SetBorn();
  void Perished();
  void MarkMoved();

  std::string name;
  Object* parent = nullptr;
  Scene* scene = nullptr;  // of a root
  std::vector<Object*> children;
  std::vector<std::unique_ptr<Component>> components;
  std::unique_ptr<Rect> rect;

  Vec3 localPosition{0};
  Quat localRotation{1, 0, 0, 0};
  Vec3 localScale{1};
  mutable Mat4 world{1};
  mutable bool moved = true;

  int layer = RenderLayer::Scene;
  bool activeSelf = true;
  bool withheld = false;
  bool activeInHierarchy = false;
  bool born = false;  // its tree is complete and its components have been created
  bool survives = false;
  bool dying = false;
  mutable bool copiedByPool = false;
};

}  // namespace skip
