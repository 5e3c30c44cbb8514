#pragma once

#include "engine/render/Drawable.h"
#include "engine/render/Texture.h"

namespace skip {

// A picture that stands in the world, its middle on the object.
class SpriteRenderer : public Drawable {
 public:
  SpriteRef sprite;
  Color color;
  float pixelsPerUnit = 100;

  Vec2 Size() const;  // in the object's own units

  void Show(SceneView& view) override;
  void DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) override;
};

}  // namespace skip
