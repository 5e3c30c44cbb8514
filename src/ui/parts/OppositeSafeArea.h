#pragma once

#include "engine/core/Component.h"

namespace skip {

// Reaches from the middle column, in which screens are laid out, to the edges
// of the window: veils, backdrops, areas that take every touch.
class OppositeSafeArea : public Component {
 public:
  float aspect = 0;  // width by height that a picture keeps; it then covers more. 0: none

  void OnEnabled() override { Reach(); }
  void OnLateStep() override { Reach(); }

 private:
  void Reach();
};

}  // namespace skip
