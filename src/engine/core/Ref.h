#pragma once

#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

namespace skip {

// Anything that can be destroyed while others still know it: objects,
// components, windows. Everybody but the owner holds a Ref to it.
class Mortal {
 public:
  Mortal();
  Mortal(const Mortal&) = delete;
  Mortal& operator=(const Mortal&) = delete;
  virtual ~Mortal();

  bool Alive() const;

 protected:
  // From this call on every Ref reads as none, although the memory may live on.
  void Perish();

 private:
  template <class T>
  friend class Ref;
  std::uint32_t slot;
  std::uint32_t generation;
};

struct DeadReference : std::runtime_error {
  explicit DeadReference(const char* type);
};

bool IsLiving(std::uint32_t slot, std::uint32_t generation);

// A pointer that knows when its target is gone: it then reads as none, and
// using it raises an error instead of a crash. Costs nothing to copy.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(U* target) : target(target) {
    if (target) {
      const Mortal& mortal = *target;
      slot = mortal.slot;
      generation = mortal.generation;
    }
  }
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
      : target(other.target), slot(other.slot), generation(other.generation) {}

  T* Get() const { return target && IsLiving(slot, generation) ? target : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* living = Get();
    if (!living) throw DeadReference(typeid(T).name());
    return *living;
  }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }
  bool operator==(std::nullptr_t) const { return Get() == nullptr; }

 private:
  template <class U>
  friend class Ref;
  T* target = nullptr;
  std::uint32_t slot = 0;
  std::uint32_t generation = 0;
};

template <class T>
Ref(T*) -> Ref<T>;

}  // namespace skip
