#pragma once

#include "engine/core/Math.h"

namespace skip {

// What every shader may know of the picture that is being drawn: who looks, at
// what size, in which light and fog.
struct Pass {
  Mat4 viewProjection{1};
  Vec3 eye{0};
  Vec2 size{1};           // of the target in pixels
  bool topFirst = false;  // the target keeps its first row on top, as textures do
  float time = 0;         // seconds
  Color fog{0, 0, 0, 0};  // alpha: how much of it the farthest things take
  Vec2 fogRange{1e9f, 2e9f};
  Color light;  // alpha: how much is seen of models, which on screens fade with what is around
  Vec3 lightFrom{0, 1, 0};
  Color background{0, 0, 0, 1};

  // From now on shaders draw by these values.
  void Begin() const;
  static const Pass& Current();
  static unsigned Serial();
};

}  // namespace skip
