#pragma once

#include "effects/gradients/MeshEffect.h"
#include "engine/render/Gradient.h"

namespace skip {

enum class UIGradientType { Horizontal = 0, Vertical = 1, Radial = 2, Diamond = 3, Angle = 4 };
enum class UIGradientBlend { Override = 0, Add = 1, Multiply = 2 };

// Paints a picture or a text with a gradient, corner by corner: from side to
// side, from bottom to top, from its middle, or along an angle.
class UIGradient : public MeshEffect {
 public:
  UIGradient();
  Gradient _effectGradient;  // black to white
  UIGradientType _gradientType = UIGradientType::Horizontal;
  float _angle = 0;  // degrees; 0 runs upwards
  UIGradientBlend _blendMode = UIGradientBlend::Multiply;
  float _offset = 0;

  void SetEffectGradient(const Gradient& gradient);
  void ModifyMesh(UiMesh& mesh) override;

 private:
  void Paint(Vertex2D& vertex, float place) const;
  static void MakeRound(UiMesh& mesh, const Box& bounds);
  static void MakeDiamond(UiMesh& mesh, const Box& bounds);
};

// Two colours along an angle, over the whole graphic.
class UIGradient3 : public MeshEffect {
 public:
  Color m_color1, m_color2;  // above, below
  float m_angle = 0;
  bool m_ignoreRatio = true;
  void ModifyMesh(UiMesh& mesh) override;
};

// The same on each quad: on each letter of a text.
class UIQuadGradient : public MeshEffect {
 public:
  Color m_color1, m_color2;
  float m_angle = 0;
  void ModifyMesh(UiMesh& mesh) override;
};

// A colour for each corner, of the whole graphic or of each quad.
class UICornerGradient : public MeshEffect {
 public:
  Color m_topLeftColor, m_topRightColor, m_bottomRightColor, m_bottomLeftColor;
  void ModifyMesh(UiMesh& mesh) override;

 protected:
  Color At(const Vec2& place) const;
};
class UIQuadCornerGradient : public UICornerGradient {
 public:
  void ModifyMesh(UiMesh& mesh) override;
};

// One colour at the top of a text and one at its bottom, whatever colour it had.
class FontGradient : public MeshEffect {
 public:
  Color topColor, bottomColor{0, 0, 0, 1};
  bool UseBottom = false;  // all of it in the top colour
  void ModifyMesh(UiMesh& mesh) override;
};

}  // namespace skip
