#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/render/Mesh.h"

namespace skip {

// Triangles that grow while shapes are added.
struct Triangles {
  std::vector<MeshVertex> vertices;
  std::vector<std::uint32_t> indices;
};

// A point of the line around a shape seen from above: which way is out, and
// where in the shape's middle its profile begins.
struct RimPoint {
  Vec2 at{0}, out{0}, middle{0};
};
using Rim = std::vector<RimPoint>;

// An ellipse (power 2) that becomes a rounded rectangle as the power grows, with
// a little wobble as water leaves it.
struct Outline {
  Vec2 half{0.5f};  // of its size
  float power = 2, wobble = 0;
  int segments = 32;

  Vec2 At(float turn) const;      // turn: 0 to 1 all around
  Vec2 Normal(float turn) const;  // outwards
  Rim Around() const;
  // Its near half, drawn on into the distance and open there: the end of a long stone.
  Rim Bay(float length) const;
  // One long side alone; `side` is 1 or -1.
  Rim Bank(float length, float side) const;

 private:
  Rim Along(float from, float to) const;  // turns
};

// A point of the line from the middle of a shape to its edge: that share of
// the outline, then `out` beyond it, at this height.
struct ProfilePoint {
  float share = 0, out = 0, height = 0;
  Color color{};  // mixed with the shape's own
};

// How a picture lies on a shape.
enum class Mapping {
  Plan,  // as seen from above, far side on top
  Wrap   // around it, and from its middle down to its edge
};

// Colour by the place from the middle (0) to the edge (1).
using Tint = std::function<Color(float)>;

// Leads the profile along the rim. Slabs, balls, discs, rings and cones are all this.
void Sweep(const Rim& rim, const Vec2& half, const std::vector<ProfilePoint>& profile,
           Mapping mapping, const Tint& tint, Triangles& to);

// A net of cells; `place` gives its points for shares of 0 to 1 across and along.
void Net(int across, int along, const std::function<Vec3(float, float)>& place, const Tint& tint,
         Triangles& to);

}  // namespace skip
