#pragma once

#include "engine/core/Component.h"

namespace skip {

// A soft pane over the whole window, behind the words of a pause. Once it has
// faded in, the scene below keeps its last picture: nobody would see another.
class StillWater : public Component {
 public:
  void OnLateStep() override;
};

}  // namespace skip
