#pragma once

#include "engine/core/Component.h"

namespace skip {

// Says how much road one piece of scenery covers.
class SegmentWidth : public Component {
 public:
  float width = 0;
};

}  // namespace skip
