#pragma once

#include "engine/render/Drawable.h"

namespace skip {

// Sends rings over the water, whenever its object is shown. The shader moves
// them; this only says when they began, and how strong they are.
class WaterRings : public Component {
 public:
  float reach = 6, bright = 1;
  void OnEnabled() override;
};

}  // namespace skip
