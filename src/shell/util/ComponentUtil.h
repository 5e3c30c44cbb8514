#pragma once

#include <vector>

#include "engine/core/Collider.h"
#include "engine/core/Object.h"

namespace skip {

// What is often asked of an object's components and of those right below it.
namespace ComponentUtil {

// Only where that changes what is seen: below a hidden one its own switch stays as it is.
inline Object& ActiveGO(Object& object, bool active) {
  if (object.IsActive() != active) object.SetActive(active);
  return object;
}

inline Object& HierarchyActive(Object& object, bool active) { return ActiveGO(object, active); }

inline Object& EnableCollider(Object& object, bool enabled) {
  if (auto* box = object.Get<Collider>()) box->SetEnabled(enabled);
  return object;
}

// Of each child that has one, in their order; not of those further down.
template <class T>
std::vector<T*> GetComponentsInChild(const Object& object) {
  std::vector<T*> found;
  for (const Object* child : object.Children())
    if (T* one = child->Get<T>()) found.push_back(one);
  return found;
}
template <class T>
T* GetComponentInChild(const Object& object) {
  const auto all = GetComponentsInChild<T>(object);
  return all.empty() ? nullptr : all.front();
}

}  // namespace ComponentUtil

}  // namespace skip
