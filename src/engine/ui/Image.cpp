/*
 * Builds the meshes of sprites and whole textures. Image::Build takes the box from Place, glow
 * included, and picks one way: a fan for a radial fill that is not full, slices for a sprite with
 * borders, otherwise a single quad. A horizontal or vertical fill then cuts the finished quads.
 * Image's setters do nothing when the value stays the same; a new sprite also asks for layout,
 * because Wish depends on it.
 */
#include "engine/ui/Image.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"

namespace skip {

template <>
inline constexpr EnumName<ImageFill> kEnumNames<ImageFill>[] = {
    {"none", ImageFill::None},
    {"horizontal", ImageFill::Horizontal},
    {"vertical", ImageFill::Vertical},
    {"radial", ImageFill::Radial}};

struct Image::Authoring {
  static inline const Registered<Image, Graphic> type{"Image",
                                                      {
                                                          Field("sprite", &Image::sprite),
                                                          Field("keepAspect", &Image::keepAspect),
                                                          Field("fill", &Image::fill),
                                                          Field("amount", &Image::amount),
                                                      }};
};

struct RawImage::Authoring {
  static inline const Registered<RawImage, Graphic> type{"RawImage",
                                                         {
                                                             Field("texture", &RawImage::texture),
                                                             Field("part", &RawImage::part),
                                                         }};
};

void Image::SetSprite(SpriteRef value) {
  if (sprite == value) return;
  sprite = std::move(value);
  Redraw();
  AskForLayout();
}

void Image::SetSprite(std::string_view name) {
  Sprites& all = engine().renderer->sprites;
  SpriteRef found = all.Find(name);
  if (!found) Log::Error("There is no sprite \"" + std::string(name) + "\"");
  SetSprite(found ? found : all.Missing());
}

void Image::SetFillAmount(float value) {
  // Clamped before the comparison, so 1.2 after 1 changes nothing.
  value = Clamp01(value);
  if (amount == value) return;
  amount = value;
  if (fill != ImageFill::None) Redraw();
}

// Borders and glow are ordered left, bottom, right, top, so axis and axis + 2 are the two sides of
// one axis. Borders of 12 and 12 with a glow of 2 on each side ask for 12 + 12 - 2 - 2 = 20.
LayoutWish Image::Wish(int axis) const {
  if (!sprite) return {};
  // One that stretches needs only room for its corners.
  if (sprite->border != Vec4(0))
    return {sprite->border[axis] + sprite->border[axis + 2] - sprite->outset[axis] -
                sprite->outset[axis + 2],
            0};
  return {SpriteSize()[axis], 0};
}

Vec2 Image::SpriteSize() const {
  const Vec4& glow = sprite->outset;
  return sprite->size - Vec2(glow[0] + glow[2], glow[1] + glow[3]);
}

// The rectangle, fitted to the sprite's shape if asked, then grown by the glow. A sprite of 104 x
// 54 with a glow of 2 all round is 100 x 50 by itself; in a room of 200 x 200 with keepAspect the
// scale is 2, the picture 200 x 100, and the glow of 4 on each side makes it 208 x 108.
Box Image::Place() const {
  Box place = object().GetRect()->Local();
  if (!sprite) return place;
  const Vec2 own = SpriteSize(), room = place.Size();
  // Keeps the division below from meeting a zero.
  if (own.x <= 0 || own.y <= 0) return place;
  Vec2 scale = room / own;
  if (keepAspect) {
    scale = Vec2(std::min(scale.x, scale.y));
    place = {place.Center() - own * scale * 0.5f, place.Center() + own * scale * 0.5f};
  }
  if (sprite->border != Vec4(0)) scale = Vec2(1);  // corners and glow keep their size
  const Vec4& glow = sprite->outset;
  return {place.min - Vec2(glow[0], glow[1]) * scale, place.max + Vec2(glow[2], glow[3]) * scale};
}

void Image::Build(UiMesh& mesh) {
  const Box place = Place();
  if (sprite) mesh.texture = sprite->texture;
  // The fan stretches the sprite as a whole and knows no borders; at full amount a sprite with
  // borders gets its slices.
  if (fill == ImageFill::Radial && amount < 1) return BuildRadial(mesh, place);
  if (sprite && sprite->border != Vec4(0))
    BuildSlices(mesh, place);
  else
    BuildWhole(mesh, place);
  if (fill != ImageFill::None && amount < 1) CutToAmount(mesh, place);
}

void Image::BuildWhole(UiMesh& mesh, const Box& place) const {
  Vec2 from = sprite ? sprite->uvMin : Vec2(0), to = sprite ? sprite->uvMax : Vec2(1);
  // Only the u values are swapped; the corners keep their order, which CutToAmount needs.
  if (sprite && sprite->turns && Rect::Mirrored()) std::swap(from.x, to.x);
  mesh.Add(place, from, to, GetColor());
}

void Image::BuildSlices(UiMesh& mesh, const Box& place) const {
  const Vec4& border = sprite->border;  // left, bottom, right, top
  // A rectangle smaller than the corners gets smaller corners.
  const Vec2 corners(border[0] + border[2], border[1] + border[3]);
  const Vec2 room = place.Size();
  // One scale for both axes, so that corners keep their shape: corners of 40 in a room of 30 give
  // 0.75, and a border of 20 is drawn 15 wide and high alike.
  float scale = 1;
  for (int axis = 0; axis < 2; ++axis)
    if (corners[axis] > room[axis])
      scale = std::min(scale, std::max(0.0f, room[axis]) / corners[axis]);
  // Texture share of one unit of the sprite. The borders are not scaled here: a corner drawn
  // smaller still shows its whole picture.
  const Vec2 texel = (sprite->uvMax - sprite->uvMin) / sprite->size;
  const std::array<float, 4> x{place.min.x, place.min.x + border[0] * scale,
                               place.max.x - border[2] * scale, place.max.x};
  // From top to bottom, in step with v, so row 0 is the upper border.
  const std::array<float, 4> y{place.max.y, place.max.y - border[3] * scale,
                               place.min.y + border[1] * scale, place.min.y};
  const std::array<float, 4> u{sprite->uvMin.x, sprite->uvMin.x + border[0] * texel.x,
                               sprite->uvMax.x - border[2] * texel.x, sprite->uvMax.x};
  const std::array<float, 4> v{sprite->uvMin.y, sprite->uvMin.y + border[3] * texel.y,
                               sprite->uvMax.y - border[1] * texel.y, sprite->uvMax.y};
  // Cells without width or height are left out, such as the middle column when the corners fill
  // the room.
  for (std::size_t row = 0; row < 3; ++row)
    for (std::size_t column = 0; column < 3; ++column)
      if (x[column + 1] > x[column] && y[row] > y[row + 1])
        mesh.Add({{x[column], y[row + 1]}, {x[column + 1], y[row]}}, {u[column], v[row]},
                 {u[column + 1], v[row + 1]}, GetColor());
}

// A fan from the centre: starts at the top and goes with the clock.
void Image::BuildRadial(UiMesh& mesh, const Box& place) const {
  if (amount <= 0) return;
  const Vec2 uvMin = sprite ? sprite->uvMin : Vec2(0), uvMax = sprite ? sprite->uvMax : Vec2(1);
  const auto corner = [&](const Vec2& way) {  // from the centre; the edges lie at 1
    // From -1..1 to 0..1: the way (1, 0) gives (1, 0.5), the middle of the right edge. As v runs
    // against y, share 0 takes uvMax.y.
    const Vec2 share = way * 0.5f + 0.5f;
    const Vec2 at = place.min + share * place.Size();
    mesh.vertices.push_back(
        {Vec3(at, 0),
         {uvMin.x + (uvMax.x - uvMin.x) * share.x, uvMax.y + (uvMin.y - uvMax.y) * share.y},
         GetColor()});
  };
  const auto onEdge = [&](float turn) {  // share of a whole turn
    // Dividing by the larger part pushes a point of the circle out to the square: an eighth of a
    // turn gives (0.707, 0.707) and so (1, 1), the corner.
    const float angle = turn * 2 * kPi;
    const Vec2 way(std::sin(angle), std::cos(angle));
    return way / std::max(std::abs(way.x), std::abs(way.y));
  };
  corner(Vec2(0));
  corner(onEdge(0));
  // The box has its corners at these turns, and the fan needs a vertex at each one it passes or it
  // would cut the corner off. An amount of 0.5 gives centre, top, two right corners and bottom:
  // five vertices, three triangles.
  for (const float turn : {0.125f, 0.375f, 0.625f, 0.875f})
    if (turn < amount) corner(onEdge(turn));
  corner(onEdge(amount));
  // Vertex 0 is the centre and shared by each triangle, which holds only because the mesh was
  // empty before.
  for (std::uint16_t i = 1; i + 1 < static_cast<int>(mesh.vertices.size()); ++i)
    mesh.indices.insert(mesh.indices.end(), {0, i, static_cast<std::uint16_t>(i + 1)});
}

// Moves what lies beyond the amount back onto its edge, picture included.
void Image::CutToAmount(UiMesh& mesh, const Box& place) const {
  // Needs quads of four vertices without indices. A radial fill that is not full has left Build
  // earlier, so what is not horizontal is vertical.
  const int axis = fill == ImageFill::Horizontal ? 0 : 1;
  const bool fromEnd = axis == 0 && Rect::Mirrored();  // where one reads from the right
  const float shown = fromEnd ? 1 - amount : amount;
  // Measured over the whole place, so that all slices are cut at one line. For a place from 0 to
  // 200 and an amount of 0.25 the edge is 50: a slice from 40 to 80 gets t = 0.25 and ends at 50,
  // one from 80 to 180 gets t = 0 and shrinks to nothing.
  const float edge = place.min[axis] + place.Size()[axis] * shown;
  for (std::size_t i = 0; i < mesh.vertices.size(); i += 4) {
    Vertex2D* quad = &mesh.vertices[i];
    // Partner corners along the axis: across the quad, or from top to bottom.
    const std::array<std::array<int, 2>, 2> pairs =
        axis == 0 ? std::array<std::array<int, 2>, 2>{{{0, 1}, {3, 2}}}
                  : std::array<std::array<int, 2>, 2>{{{3, 0}, {2, 1}}};
    for (const auto& [low, high] : pairs) {
      Vertex2D &a = quad[low], &b = quad[high];
      const float length = b.position[axis] - a.position[axis];
      const float t = length > 0 ? Clamp01((edge - a.position[axis]) / length) : 0;
      // Reading from the right, the low corners move up to the edge and the right part stays.
      Vertex2D& moved = fromEnd ? a : b;
      moved.uv = a.uv + (b.uv - a.uv) * t;
      moved.position[axis] = a.position[axis] + length * t;
    }
  }
}

void RawImage::SetTexture(std::shared_ptr<Texture> value) {
  texture = std::move(value);
  Redraw();
}

void RawImage::Build(UiMesh& mesh) {
  // The mesh stays empty without a texture, while an Image without a sprite still gives a quad.
  if (!texture) return;
  mesh.texture = texture;
  // A part of (0.25, 0, 0.5, 1) runs from u 0.25 to 0.75, the middle half of the texture.
  mesh.Add(object().GetRect()->Local(), {part[0], part[1]}, {part[0] + part[2], part[1] + part[3]},
           GetColor());
}

}  // namespace skip
