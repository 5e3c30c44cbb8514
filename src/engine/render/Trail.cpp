#include "engine/render/Trail.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Registered.h"
#include "engine/render/Batcher.h"
#include "engine/render/SceneView.h"

namespace skip {

namespace {
// Full in its middle, gone at its edge: eight corners, two of them to a quad.
void AddSpot(std::vector<Vertex2D>& corners, const Vec3& middle, const Vec3& right, const Vec3& up,
             const Color& color) {
  constexpr float kSlant = 0.7071f;
  const Vec3 a = (right + up) * kSlant, b = (right - up) * kSlant;
  const Vec3 edge[] = {up, a, right, b, -up, -a, -right, -b, up};
  const auto outer = [&](int i) { return Vertex2D{middle + edge[i], {1, 0}, color.WithAlpha(0)}; };
  for (int i = 0; i < 8; i += 2)
    corners.insert(corners.end(), {{middle, {0, 0}, color}, outer(i), outer(i + 1), outer(i + 2)});
}
}  // namespace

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

// Soft spots of light, so close that they melt into a band: a band of one piece would fold
// over where the way turns sharply. Two spots reach any place on the way, and their
// sum is the same everywhere.
void Trail::DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) {
  if (points.size() < 2) return;
  static std::vector<Vertex2D> corners;  // kept, so that a frame takes no memory
  corners.clear();
  const float oldest = std::max(points.front().age, 1e-3f);  // a young trail ends as softly
  const float closest = std::max({startWidth, endWidth, 0.01f}) / 16;
  float gone = 0;  // of the way to the next spot
  for (std::size_t i = points.size() - 1; i > 0; --i) {
    const Point &from = points[i], &to = points[i - 1];
    const Vec3 way = to.position - from.position;
    const float length = std::hypot(glm::dot(way, right), glm::dot(way, up));  // as it is seen
    for (float at = 0; length > 0;) {
      const auto share = [&] { return std::min(Lerp(from.age, to.age, at) / oldest, 1.0f); };
      const float apart = std::max(Lerp(startWidth, endWidth, share()) / 4, closest);
      const float left = length * (1 - at);
      if (gone + left < apart) {
        gone += left;
        break;
      }
      at += std::max(apart - gone, 0.0f) / length;
      gone = 0;
      const Color color = Lerp(startColor, endColor, share());
      AddSpot(corners, from.position + way * at, right * (2 * apart), up * (2 * apart),
              color.WithAlpha(color.a / 2));
    }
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
