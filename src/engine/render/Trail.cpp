#include "engine/render/Trail.h"

#include <algorithm>

#include "engine/core/Registered.h"
#include "engine/render/Batcher.h"
#include "engine/render/SceneView.h"

namespace skip {

void Trail::OnEnabled() {
  Drawable::OnEnabled();
  Clear();
}

void Trail::Step(float elapsed) {
  for (Point& point : points) point.age += elapsed;
  std::erase_if(points, [this](const Point& point) { return point.age >= time; });
  if (time <= 0) return;
  const Vec3 now = object().Position();
  if (points.size() < 2 || glm::distance(points[points.size() - 2].position, now) >= step)
    points.push_back({now, 0});
  points.back() = {now, 0};
}

void Trail::Show(SceneView& view) {
  if (points.size() < 2) return;
  Vec3 low(1e30f), high(-1e30f);
  for (const Point& point : points) {
    low = glm::min(low, point.position);
    high = glm::max(high, point.position);
  }
  if (!view.Sees((low + high) * 0.5f, glm::distance(low, high) * 0.5f + startWidth + endWidth))
    return;
  MarkVisible();
  view.AddFlat(*this, object().Position(), order);
}

void Trail::DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) {
  if (points.size() < 2) return;
  static std::vector<Vertex2D> corners;  // kept, so that a frame takes no memory
  corners.clear();

  // Bright along its middle, gone at both edges. A young trail ends as softly as a long one.
  const float oldest = std::max(points.front().age, 1e-3f);
  Vertex2D before[3];
  for (std::size_t i = 0; i < points.size(); ++i) {
    const Vec3 way =
        points[std::min(i + 1, points.size() - 1)].position - points[i ? i - 1 : 0].position;
    const Vec2 seen(glm::dot(way, right), glm::dot(way, up));
    const float length = glm::length(seen), share = std::min(points[i].age / oldest, 1.0f);
    Vec3 aside = length > 1e-6f ? (right * seen.y - up * seen.x) / length : right;
    // Where it turns back, as a bouncing ball's, the band must not twist.
    if (i && glm::dot(aside, before[2].position - before[0].position) < 0) aside = -aside;
    const Vec3 half = aside * Lerp(startWidth, endWidth, share) / 2.0f;
    const Color middle = Lerp(startColor, endColor, share), edge = middle.WithAlpha(0);
    const Vec3& at = points[i].position;
    const Vertex2D now[3] = {{at - half, {0, share}, edge, {0, share}},
                             {at, {0.5f, share}, middle, {0.5f, share}},
                             {at + half, {1, share}, edge, {1, share}}};
    if (i)
      for (int side = 0; side < 2; ++side)
        corners.insert(corners.end(), {before[side], before[side + 1], now[side + 1], now[side]});
    std::copy(std::begin(now), std::end(now), before);
  }
  batcher.Quads(nullptr, Ink::Picture, corners, FlatLook(/*additive=*/true));
}

static const Registered<Trail> registered{
    "Trail",
    {Field("time", &Trail::time), Field("startColor", &Trail::startColor),
     Field("endColor", &Trail::endColor), Field("startWidth", &Trail::startWidth),
     Field("endWidth", &Trail::endWidth), Field("step", &Trail::step),
     Field("materials", &Trail::materials), Field("order", &Trail::order)}};

}  // namespace skip
