#pragma once

#include <string>

#include "Shapes.h"

namespace skip {

// A model as it is authored: a list of parts, one for each material slot, and
// each of them a list of shapes.
//
//   { "parts": [ [ { "shape": "slab", "size": [3.6, 0.5, 2.4], "bevel": 0.2 } ] ] }
//
// Few triangles do: light and pictures are smooth across them, and each one costs
// as much as hundreds of pixels. Shapes stand with their middle on the origin. What all of them
// know:
//   size      width, height and depth (flat ones: width and depth)
//   at, turn  [x, y, z] and degrees
//   colors    [[place, "#RRGGBBAA"], …] from the middle (0) to the edge (1)
// Round ones also:
//   power     2: ellipse … 6: nearly a rectangle;  wobble  how uneven the outline is
//   segments  around;  rings  from the middle to the edge;  wrap  the picture goes around
//
//   slab      a stone; "bevel": radius of its upper edge, in "steps"; "dome": its rise
//   ball      a sphere or an egg; "until": how much of it from above, 0.5: the upper half
//   disc      flat; with "hole" (a share of its size) a ring
//   halo      flat, from the outline outwards by "width"
//   cone      "top" is the share of the size at its upper end; 1: a pillar
//   turned    by its own "profile", from the middle to the edge: [[share of the outline,
//             out beyond it, height, "#RRGGBBAA"], …]
//   bay       the same, but only its near half, drawn on by "length" and open there
//   banks     the same, but only its long sides: what goes between two bays
//   plane     level; "cells": [across, along]
//   wall      upright, facing a camera that is not turned; "cells" as above
//   specks    "count" of them, strewn over a wall, from "least" to "most" large; what their
//             colour says is drawn by chance
//   ribbon    a level band of "width" through the points of "path"
//
// Round ones are drawn from the edge to the middle: seen from above they hide
// their own far side, also where depth plays no part.
//
// A model that bends has "bones", too: [[x, y, z], …], where each begins. A bone
// hangs on the one before it, or on the one whose number stands fourth. What lies
// around their beginnings follows them, up to four of them at a time.
struct Model {
  Triangles triangles;
  std::vector<MeshData::Part> parts;
  std::vector<MeshData::Bone> bones;
  std::vector<MeshData::Hold> holds;

  // Fails with std::runtime_error, "file:line: reason".
  static Model Read(const std::string& file);
  void Write(const std::string& file) const;
};

}  // namespace skip
