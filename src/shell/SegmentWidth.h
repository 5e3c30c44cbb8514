#pragma once

#include "engine/core/Component.h"

namespace skip {

// Says how much road one piece of scenery covers. Nothing reads it: what dresses the road goes
// by ObjectWidth, in a room above.
class SegmentWidth : public Component {
 public:
  float width = 0;
};

}  // namespace skip
