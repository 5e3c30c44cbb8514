#pragma once

#include <optional>

#include "engine/core/Component.h"

namespace skip {

// Lets its object hop on the spot without end, the way a pebble hops in a song.
class BallJump : public Component {
 public:
  void SetJump(bool jumps);  // at rest it lies on the ground

  void OnFrame() override;

  // --- authored
  bool isJump = true;
  float jumpTime = 0.7f;  // seconds of a hop
  float AriG = 40;        // the higher the stronger

 private:
  float jumpClock = 0;
  std::optional<float> ground;  // while it hops: the height at which it was put
};

}  // namespace skip
