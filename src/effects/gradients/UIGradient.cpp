/*
 * Recolours the vertices of a graphic's mesh so that colours blend across it. Each effect does so
 * in ModifyMesh: it gives a vertex a place, from its position or from its number within a quad,
 * and looks up the colour there. UIGradient first rebuilds the mesh if its type needs a middle,
 * then replaces, adds to or multiplies the old colours. FontGradient overwrites them, and the
 * others multiply.
 */
#include "effects/gradients/UIGradient.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Registered.h"

namespace skip {

template <>
inline constexpr EnumName<UIGradientType> kEnumNames<UIGradientType>[] = {
    {"Horizontal", UIGradientType::Horizontal},
    {"Vertical", UIGradientType::Vertical},
    {"Radial", UIGradientType::Radial},
    {"Diamond", UIGradientType::Diamond},
    {"Angle", UIGradientType::Angle}};
template <>
inline constexpr EnumName<UIGradientBlend> kEnumNames<UIGradientBlend>[] = {
    {"Override", UIGradientBlend::Override},
    {"Add", UIGradientBlend::Add},
    {"Multiply", UIGradientBlend::Multiply}};

static const Registered<UIGradient> registeredGradient{
    "UIGradient",
    {Field("_effectGradient", &UIGradient::_effectGradient),
     Field("_gradientType", &UIGradient::_gradientType), Field("_angle", &UIGradient::_angle),
     Field("_blendMode", &UIGradient::_blendMode), Field("_offset", &UIGradient::_offset)}};
static const Registered<UIGradient3> registered3{
    "UIGradient3",
    {Field("m_color1", &UIGradient3::m_color1), Field("m_color2", &UIGradient3::m_color2),
     Field("m_angle", &UIGradient3::m_angle), Field("m_ignoreRatio", &UIGradient3::m_ignoreRatio)}};
static const Registered<UIQuadGradient> registeredQuad{
    "UIQuadGradient",
    {Field("m_color1", &UIQuadGradient::m_color1), Field("m_color2", &UIQuadGradient::m_color2),
     Field("m_angle", &UIQuadGradient::m_angle)}};
using Corners = UICornerGradient;
static const Registered<Corners> registeredCorners{
    "UICornerGradient",
    {Field("m_topLeftColor", &Corners::m_topLeftColor),
     Field("m_topRightColor", &Corners::m_topRightColor),
     Field("m_bottomRightColor", &Corners::m_bottomRightColor),
     Field("m_bottomLeftColor", &Corners::m_bottomLeftColor)}};
static const Registered<UIQuadCornerGradient, Corners> registeredQuadCorners{
    "UIQuadCornerGradient"};
static const Registered<FontGradient> registeredFont{
    "FontGradient",
    {Field("topColor", &FontGradient::topColor), Field("bottomColor", &FontGradient::bottomColor),
     Field("UseBottom", &FontGradient::UseBottom)}};

namespace {

using namespace UIGradientMath;
constexpr int kRim = 64;  // corners of what is round

Box BoundsOf(const std::vector<Vertex2D>& vertices) {
  // Starts inside out, so that the first vertex sets both ends. Without vertices it stays so, min
  // above max, and must not be measured by.
  Box bounds{Vec2(1e30f), Vec2(-1e30f)};
  for (const Vertex2D& vertex : vertices) {
    bounds.min = glm::min(bounds.min, Vec2(vertex.position));
    bounds.max = glm::max(bounds.max, Vec2(vertex.position));
  }
  return bounds;
}

// A fan from the last corner to all others, closed.
void Fan(UiMesh& mesh, int rim) {
  // The middle must be vertex number rim, and the others must run around it in order: with rim 4
  // the triangles are 0 1 4, 1 2 4, 2 3 4 and 3 0 4. Indices have 16 bits, so rim may not pass
  // 65535.
  mesh.indices.clear();
  for (int i = 0; i < rim; ++i)
    for (const int corner : {i, (i + 1) % rim, rim})
      mesh.indices.push_back(static_cast<std::uint16_t>(corner));
}

}  // namespace

UIGradient::UIGradient() { _effectGradient.colors = {{0, {0, 0, 0, 1}}, {1, {1, 1, 1, 1}}}; }

void UIGradient::SetEffectGradient(const Gradient& gradient) {
  _effectGradient = gradient;
  Refresh();
}

void UIGradient::Paint(Vertex2D& vertex, float place) const {
  // With an offset of 0.2, place 0.5 takes the colour at 0.3, and place 0.1 the one at 0.
  const Color paint = _effectGradient.At(Clamp01(place - _offset));
  Color& color = vertex.color;
  if (_blendMode == UIGradientBlend::Override) color = paint;
  if (_blendMode == UIGradientBlend::Multiply) color = Multiply(color, paint);
  if (_blendMode == UIGradientBlend::Add)
    color = {Clamp01(color.r + paint.r), Clamp01(color.g + paint.g), Clamp01(color.b + paint.b),
             Clamp01(color.a + paint.a)};
}

// Trades the mesh for 64 corners on the ellipse that fits the bounds, and the middle as number 64,
// where far is 0. All but place and colour is copied from the first vertex, so there must be one.
void UIGradient::MakeRound(UiMesh& mesh, const Box& bounds) {
  Vertex2D corner = mesh.vertices.front();
  corner.color = {};
  mesh.vertices.clear();
  for (int i = 0; i <= kRim; ++i) {
    const float angle = static_cast<float>(i) * 2 * kPi / kRim, far = i < kRim ? 0.5f : 0;
    const Vec2 at = bounds.Center() + bounds.Size() * far * Vec2(std::cos(angle), std::sin(angle));
    corner.position = Vec3(at, corner.position.z);
    mesh.vertices.push_back(corner);
  }
  Fan(mesh, kRim);
}

// Its middle lies at the same number both ways.
void UIGradient::MakeDiamond(UiMesh& mesh, const Box& bounds) {
  Vertex2D middle = mesh.vertices.front();
  middle.color = {};
  middle.position = Vec3(Vec2(bounds.Center().y), middle.position.z);
  const int rim = static_cast<int>(mesh.vertices.size());
  mesh.vertices.push_back(middle);
  Fan(mesh, rim);
}

void UIGradient::ModifyMesh(UiMesh& mesh) {
  if (mesh.vertices.empty()) return;
  // Measured before the mesh is rebuilt. Angle goes by the box of the graphic, the other types by
  // that of the vertices.
  const Box bounds = BoundsOf(mesh.vertices), whole = GraphicBox();
  const Vec2 size = bounds.Size();
  const Matrix2x3 turned = LocalPositionMatrix(whole, RotationDir(_angle));
  if (_gradientType == UIGradientType::Radial) MakeRound(mesh, bounds);
  if (_gradientType == UIGradientType::Diamond) MakeDiamond(mesh, bounds);
  // Taken after MakeDiamond, which puts the middle last; before it, this would be a corner.
  const Vec3 middle = mesh.vertices.back().position;
  for (Vertex2D& vertex : mesh.vertices) {
    const Vec2 at = vertex.position;
    switch (_gradientType) {
      case UIGradientType::Horizontal:
        Paint(vertex, InverseLerp(bounds.min.x, bounds.max.x, at.x));
        break;
      case UIGradientType::Vertical:
        Paint(vertex, InverseLerp(bounds.min.y, bounds.max.y, at.y));
        break;
      case UIGradientType::Radial:
        // A corner on the rim gives 1 and the middle 0: with a size of 200 by 100 the rightmost
        // corner lies at 2 * 100 / 200. A box without width or height would divide by zero.
        Paint(vertex,
              size.x == 0 || size.y == 0 ? 0 : 2 * glm::length((at - bounds.Center()) / size));
        break;
      case UIGradientType::Diamond:
        Paint(vertex, size.y == 0 ? 0 : glm::distance(vertex.position, middle) / size.y);
        break;
      case UIGradientType::Angle:
        Paint(vertex, (turned * at).y);
        break;
    }
  }
}

void UIGradient3::ModifyMesh(UiMesh& mesh) {
  const Box box = GraphicBox();
  Vec2 direction = RotationDir(m_angle);
  if (!m_ignoreRatio) direction = CompensateAspectRatio(box, direction);
  const Matrix2x3 turned = LocalPositionMatrix(box, direction);
  for (Vertex2D& vertex : mesh.vertices)
    vertex.color =
        Multiply(vertex.color, Lerp(m_color2, m_color1, (turned * Vec2(vertex.position)).y));
}

void UIQuadGradient::ModifyMesh(UiMesh& mesh) {
  const Matrix2x3 turned = LocalPositionMatrix({Vec2(0), Vec2(1)}, RotationDir(m_angle));
  // Goes by a vertex's number, not its position, so vertices must come in fours, in the order of
  // kVerticePositions; number 6 takes entry 2.
  for (std::size_t i = 0; i < mesh.vertices.size(); ++i)
    mesh.vertices[i].color = Multiply(
        mesh.vertices[i].color, Lerp(m_color2, m_color1, (turned * kVerticePositions[i % 4]).y));
}

Color UICornerGradient::At(const Vec2& place) const {
  // Bottom goes before top and left before right, unlike the order of the fields.
  return Bilerp(m_bottomLeftColor, m_bottomRightColor, m_topLeftColor, m_topRightColor, place);
}

void UICornerGradient::ModifyMesh(UiMesh& mesh) {
  const Matrix2x3 straight = LocalPositionMatrix(GraphicBox(), {1, 0});
  for (Vertex2D& vertex : mesh.vertices)
    vertex.color = Multiply(vertex.color, At(straight * Vec2(vertex.position)));
}

void UIQuadCornerGradient::ModifyMesh(UiMesh& mesh) {
  for (std::size_t i = 0; i < mesh.vertices.size(); ++i)
    mesh.vertices[i].color = Multiply(mesh.vertices[i].color, At(kVerticePositions[i % 4]));
}

void FontGradient::ModifyMesh(UiMesh& mesh) {
  // One box for all letters, so the blend runs over the whole text. An empty mesh gives a useless
  // box, but then the loop never reads it.
  const Box bounds = BoundsOf(mesh.vertices);
  for (Vertex2D& vertex : mesh.vertices)
    vertex.color = UseBottom ? topColor
                             : Lerp(bottomColor, topColor,
                                    InverseLerp(bounds.min.y, bounds.max.y, vertex.position.y));
}

}  // namespace skip
