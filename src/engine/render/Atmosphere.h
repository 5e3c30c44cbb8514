#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// What one scene shares with all its shaders. Where several are on, the
// oldest counts.

// The light of the scene. It shines where its object looks.
class Light : public Component {
 public:
  Color color;
  static Light* Current();  // may be none: white light from above

  void OnEnabled() override;
  void OnDisabled() override;
};

// What far things fade into.
class Fog : public Component {
 public:
  Color color{0.6f, 0.4f, 0.5f, 1};  // alpha: how much of it the farthest things take
  float from = 20, to = 80;          // distances from the camera
  static Fog* Current();             // may be none: the air is clear

  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace skip
