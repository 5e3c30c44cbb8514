/*
 * Asks the graphic for a redraw when an effect changes, and supplies the arithmetic for gradients
 * turned by an angle. An angle becomes a direction, which can be fitted to the shape of the box;
 * LocalPositionMatrix then maps points of the box to gradient coordinates, and Bilerp mixes corner
 * colours at such coordinates.
 */
#include "effects/gradients/MeshEffect.h"

#include <algorithm>
#include <cmath>

namespace skip {

void MeshEffect::Refresh() {
  if (auto* graphic = object().Get<Graphic>()) graphic->Redraw();
}

Vec2 UIGradientMath::RotationDir(float angle) {
  return {std::cos(glm::radians(angle)), std::sin(glm::radians(angle))};
}

Vec2 UIGradientMath::CompensateAspectRatio(const Box& box, const Vec2& direction) {
  const Vec2 size = box.Size();
  // For a box of 200 by 100, the direction (0.707, 0.707) becomes (0.354, 0.707) and, at length 1,
  // (0.447, 0.894).
  const Vec2 sloped(size.x == 0 ? 0 : direction.x * size.y / size.x, direction.y);
  const float length = glm::length(sloped);
  return length > 1e-5f ? sloped / length : Vec2(0);
}

UIGradientMath::Matrix2x3 UIGradientMath::LocalPositionMatrix(const Box& box,
                                                              const Vec2& direction) {
  const Vec2 size = box.Size();
  if (size.x == 0 || size.y == 0) return {0, 0, 0, 0, 0, 0};
  // This is the centre of the box measured in box sizes. The matrix turns points around it and
  // moves it to (0.5, 0.5). For a box from (0, 0) to (200, 100) and direction (1, 0), the point
  // (200, 50) lands on (1, 0.5). The second entry is stored without its minus, because Matrix2x3
  // subtracts it when multiplying.
  const float ax = box.min.x / size.x + 0.5f, ay = box.min.y / size.y + 0.5f;
  return {
      direction.x / size.x, direction.y / size.y, -(ax * direction.x - ay * direction.y - 0.5f),
      direction.y / size.x, direction.x / size.y, -(ax * direction.y + ay * direction.x - 0.5f)};
}

// Not clamped: from 2 to 4, the value 5 gives 1.5.
float UIGradientMath::InverseLerp(float a, float b, float value) {
  return a == b ? 0 : (value - a) / (b - a);
}

Color UIGradientMath::Bilerp(const Color& a1, const Color& a2, const Color& b1, const Color& b2,
                             const Vec2& at) {
  const auto mix = [&at](float c1, float c2, float d1, float d2) {
    const float below = c1 + (c2 - c1) * at.x, above = d1 + (d2 - d1) * at.x;
    return below + (above - below) * at.y;
  };
  return {mix(a1.r, a2.r, b1.r, b2.r), mix(a1.g, a2.g, b1.g, b2.g), mix(a1.b, a2.b, b1.b, b2.b),
          mix(a1.a, a2.a, b1.a, b2.a)};
}

Color UIGradientMath::Multiply(const Color& a, const Color& b) {
  return {Clamp01(a.r * b.r), Clamp01(a.g * b.g), Clamp01(a.b * b.b), Clamp01(a.a * b.a)};
}

}  // namespace skip
