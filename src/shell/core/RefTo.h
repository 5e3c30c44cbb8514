#pragma once

#include "engine/core/Ref.h"

namespace skip {

// A Ref to something known only by one of its interfaces: a song card as a
// listener, a window as the receiver of a reward.
template <class Interface>
class RefTo {
 public:
  RefTo() = default;
  template <class T>
  requires(std::is_base_of_v<Mortal, T>&& std::is_base_of_v<Interface, T>) RefTo(T* target)
      : life(target), target(target) {}

  Interface* Get() const { return life ? target : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  bool operator==(const RefTo& other) const { return Get() == other.Get(); }

 private:
  Ref<Mortal> life;
  Interface* target = nullptr;
};

}  // namespace skip
