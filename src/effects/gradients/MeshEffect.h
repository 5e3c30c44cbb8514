#pragma once

#include "engine/core/Object.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace skip {

// Stands beside a graphic of a screen and repaints its mesh: a gradient, an
// outline. Whoever changes its fields calls Refresh.
class MeshEffect : public Component, public MeshModifier {
 public:
  void Refresh();
  void OnEnabled() override { Refresh(); }
  void OnDisabled() override { Refresh(); }

 protected:
  Box GraphicBox() const { return object().EnsureRect().Local(); }
};

// Where a point lies in a gradient that is turned by an angle.
namespace UIGradientMath {

struct Matrix2x3 {
  float m00, m01, m02, m10, m11, m12;
  Vec2 operator*(const Vec2& point) const {
    return {m00 * point.x - m01 * point.y + m02, m10 * point.x + m11 * point.y + m12};
  }
};
Vec2 RotationDir(float angle);  // degrees
// The same slope in a box that is not square.
Vec2 CompensateAspectRatio(const Box& box, const Vec2& direction);
// From a box to the gradient, 0 to 1 both ways. A box without extent lies at its beginning.
Matrix2x3 LocalPositionMatrix(const Box& box, const Vec2& direction);
float InverseLerp(float a, float b, float value);  // 0 where there is no way from a to b
// Between four corners: a at the bottom, b above.
Color Bilerp(const Color& a1, const Color& a2, const Color& b1, const Color& b2, const Vec2& at);
Color Multiply(const Color& a, const Color& b);
// Of the corners of a quad, in their order.
inline constexpr Vec2 kVerticePositions[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};

}  // namespace UIGradientMath

}  // namespace skip
