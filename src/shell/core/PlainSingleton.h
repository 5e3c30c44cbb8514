#pragma once

#include "engine/core/Engine.h"

namespace skip {

// There is one T as long as the game runs: T::Instance(), made at the first call.
template <class T>
class PlainSingleton {
 public:
  static T& Instance() { return engine().Own<T>(); }
};

}  // namespace skip
