#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// A colour of its own for one that shares its material with others.
class Tint : public Component {
 public:
  Color color;
  void OnEnabled() override;
};

}  // namespace skip
