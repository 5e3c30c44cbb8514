#pragma once

#include "engine/core/Component.h"

namespace skip {

// Moves the pebble to the side as the finger drags, a little smoothed: the last
// steps of a drag run out over some frames.
class RotateController : public Component {
 public:
  static constexpr float kRange = 7;
  float range = kRange;  // how far from the middle it may be led

  // The share of the road's width that the finger has moved in this frame; 0
  // while it lies still.
  void Move(float drag);
  void Stop() { offx = 0; }
  // The drag that moves it by exactly this much in one frame.
  float DragFor(float way) const;

 private:
  float offx = 0;
};

}  // namespace skip
