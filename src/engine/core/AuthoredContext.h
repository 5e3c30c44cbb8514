#pragma once

#include "engine/core/Authored.h"

namespace skip {

// What the words of an authored file refer to while it is being read.
struct Authored::Context {
  Object* root = nullptr;
  Object* holder = nullptr;  // the object whose component is being read
};

}  // namespace skip
