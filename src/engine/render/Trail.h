#pragma once

#include <vector>

#include "engine/render/Drawable.h"

namespace skip {

// The soft band of light that something draws behind it.
class Trail : public Drawable {
 public:
  float time = 0.5f;  // how long each place glows; 0 clears it
  Color startColor, endColor{1, 1, 1, 0};
  float startWidth = 0.5f, endWidth = 0;
  float step = 0.1f;  // a new point after so many units of way

  void Clear() { points.clear(); }

  void OnEnabled() override;
  void Step(float elapsed) override;
  void Show(SceneView& view) override;
  void DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) override;

 private:
  struct Point {
    Vec3 position;
    float age;
  };
  std::vector<Point> points;  // oldest first; the last one moves with the object
};

}  // namespace skip
