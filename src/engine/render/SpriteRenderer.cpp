/*
 * Draws a sprite as a flat rectangle in the world: Show() checks that it can be seen and adds it
 * to the view, DrawFlat() hands its four corners to the batcher.
 */
#include "engine/render/SpriteRenderer.h"

#include "engine/core/Registered.h"
#include "engine/render/Batcher.h"
#include "engine/render/SceneView.h"

namespace skip {

Vec2 SpriteRenderer::Size() const { return sprite ? sprite->size / pixelsPerUnit : Vec2(0); }

void SpriteRenderer::Show(SceneView& view) {
  if (!sprite || color.a < 1.0f / 255) return;
  const Mat4& world = object().WorldMatrix();
  const Vec2 size = Size();
  const Vec3 center = world[3];
  // Half the sum of both sides is never less than half the diagonal: 3 by 4 gives 3.5, where 2.5
  // would do.
  const float radius = glm::length(Vec3(world[0]) * size.x) + glm::length(Vec3(world[1]) * size.y);
  if (!view.Sees(center, radius / 2)) return;
  MarkVisible();
  view.AddFlat(*this, center, order);
}

void SpriteRenderer::DrawFlat(Batcher& batcher, const Vec3&, const Vec3&) {
  if (!sprite) return;
  const Mat4& world = object().WorldMatrix();
  const Vec2 half = Size() / 2.0f;
  const auto corner = [&](float x, float y) {
    const Vec2 share(x, y);
    // Shares run down from the top left like the picture, while y of the object runs up: 0, 0
    // becomes -half.x, half.y.
    return Vertex2D{world * Vec4(Vec2(x * 2 - 1, 1 - y * 2) * half, 0, 1),
                    sprite->uvMin + (sprite->uvMax - sprite->uvMin) * share, color, share};
  };
  const Vertex2D corners[] = {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
  batcher.Quads(sprite->texture.get(), Ink::Picture, corners, SharedMaterial().get());
}

static const Registered<SpriteRenderer> registered{
    "SpriteRenderer",
    {Field("sprite", &SpriteRenderer::sprite), Field("color", &SpriteRenderer::color),
     Field("pixelsPerUnit", &SpriteRenderer::pixelsPerUnit),
     Field("materials", &SpriteRenderer::materials), Field("order", &SpriteRenderer::order)}};

}  // namespace skip
