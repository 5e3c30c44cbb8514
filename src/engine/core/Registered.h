#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/core/Authored.h"
#include "engine/core/Object.h"

namespace skip {

template <class C>
requires std::is_base_of_v<Component, C>
void ReadAuthored(const Authored& from, Ref<C>& to) {
  to = from.ReferredObject().Get<C>();
  if (!to) from.Fail("the object has no component of the kind asked for");
}

// One authored field of a component class.
struct FieldInfo {
  std::string name;
  std::function<void(Component&, const Authored&)> read;
  std::function<void(const Component& from, Component& to, const Twins&)> copy;
};

template <class C, class T>
FieldInfo Field(std::string name, T C::*member) {
  return {std::move(name),
          [member](Component& component, const Authored& value) {
            ReadAuthored(value, static_cast<C&>(component).*member);
          },
          [member](const Component& from, Component& to, const Twins& twins) {
            T& target = static_cast<C&>(to).*member;
            target = static_cast<const C&>(from).*member;
            MapTwins(target, twins);
          }};
}

// What the engine knows of a component class: how to make one, its authored
// fields, and when it is visited within a step (lower first, then by age).
class ComponentType {
 public:
  ComponentType(const std::type_info& type, std::string name, std::vector<FieldInfo> fields,
                std::function<std::unique_ptr<Component>()> make, const std::type_info* base,
                int priority);

  const std::string& Name() const { return name; }
  int Priority() const { return priority; }
  std::uint32_t Number() const { return number; }  // 1, 2, 3 …
  std::unique_ptr<Component> Make() const { return make(); }
  // Its own fields, then those of its base class.
  const FieldInfo* FindField(std::string_view fieldName) const;
  void CopyFields(const Component& from, Component& to, const Twins& twins) const;
  std::vector<std::string> FieldNames() const;

  static const ComponentType* Find(std::string_view name);
  static const ComponentType* Find(const std::type_info& type);
  // The same for who needs it: fails with the name of a class that nobody has registered.
  static const ComponentType& Of(const std::type_info& type);

 private:
  const ComponentType* Above() const;
  std::string name;
  std::vector<FieldInfo> fields;
  std::function<std::unique_ptr<Component>()> make;
  const std::type_info* base;
  int priority;
  std::uint32_t number;
};

// Stands once beside each component class, in its source file:
//
//   static const Registered<JudgementQueue> registered{"JudgementQueue", {
//       Field("positions", &JudgementQueue::positions),
//   }};
//
// A class whose base has authored fields of its own names that base: Registered<Card, Button>.
template <class T, class Base = Component>
class Registered : public ComponentType {
 public:
  explicit Registered(std::string name, std::vector<FieldInfo> fields = {}, int priority = 0)
      : ComponentType(
            typeid(T), std::move(name), std::move(fields), [] { return std::make_unique<T>(); },
            std::is_same_v<Base, Component> ? nullptr : &typeid(Base), priority) {}
};

}  // namespace skip
