#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Prototype.h"
#include "engine/render/MeshRenderer.h"

namespace skip {

// Flat bands along a way, drawn by the mesh renderer beside them.

// Straight from point to point. The picture lies across it, its end at the last point.
class MeshLine : public Component {
 public:
  std::vector<Vec3> points{{0, 0, 0}, {0, 0, 1}, {4, 0, 9}, {4, 0, 10}};
  float Width = 0;

  void SSSS();  // shapes it anew from these points
  void OnStarted() override { SSSS(); }
};

// The same in many short pieces, with the picture running along all of it.
class PathRibbon : public Component {
 public:
  std::vector<Vec3> controlPoints{{0, 0, 0}, {0, 0, 1}, {4, 0, 9}, {4, 0, 10}};
  int resolution = 10;  // pieces from one point to the next
  float ribbonWidth = 1;

  static std::vector<Vec3> SamplePath(const std::vector<Vec3>& points, int resolution);
  void BuildRibbon(const std::vector<Vec3>& path, float width);

  void OnEnabled() override;
};

// A curve that leaves its first point towards the second and ends in the third.
namespace BezierUtil {
Vec3 CalculateCubicBezierPoint(float t, const Vec3& p0, const Vec3& p1, const Vec3& p2);
// So many points along it, the start left out.
std::vector<Vec3> GetBeizerList(const Vec3& start, const Vec3& control, const Vec3& end, int count);
}  // namespace BezierUtil

// Hangs lanterns on a string that sags between two points, and bends the ribbon
// beside it to be that string.
class LanternString : public Component {
 public:
  Vec3 from{-12, 12, 0}, low{0, 8, 0}, to{12, 12, 0};
  int lanterns = 7;
  Template lantern;

  void OnCreated() override;
};

}  // namespace skip
