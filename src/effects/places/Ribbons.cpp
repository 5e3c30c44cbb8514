/*
 * Builds flat bands along lists of points and hangs lanterns on a curve. MeshLine and PathRibbon
 * share MakeBand and differ in how they lay the picture on it; Show hands the mesh to the
 * MeshRenderer beside them. LanternString gives its curve to a PathRibbon, which reads its points
 * when it is enabled, so they must be there by then.
 */
#include "effects/places/Ribbons.h"

#include "engine/core/Registered.h"
#include "shell/core/GameLog.h"

namespace skip {

static const Registered<MeshLine> registeredLine{
    "MeshLine", {Field("points", &MeshLine::points), Field("Width", &MeshLine::Width)}};
static const Registered<PathRibbon> registeredRibbon{
    "PathRibbon",
    {Field("controlPoints", &PathRibbon::controlPoints),
     Field("resolution", &PathRibbon::resolution), Field("ribbonWidth", &PathRibbon::ribbonWidth)}};
static const Registered<LanternString> registeredString{
    "LanternString",
    {Field("from", &LanternString::from), Field("low", &LanternString::low),
     Field("to", &LanternString::to), Field("lanterns", &LanternString::lanterns),
     Field("lantern", &LanternString::lantern)}};

namespace {

// `uv` tells the picture's place from the share of the way and the side, 0 or 1.
template <class Uv>
std::shared_ptr<Mesh> MakeBand(const std::vector<Vec3>& path, float width, Uv uv) {
  std::vector<MeshVertex> vertices;
  std::vector<std::uint32_t> indices;
  // Needs two points or more, which both callers check: `last` is a divisor below, and for an
  // empty path it would wrap round to a huge number.
  const std::size_t last = path.size() - 1;
  for (std::size_t i = 0; i <= last; ++i) {
    // The last point has no next one and takes the direction that led to it.
    const Vec3 way = i < last ? path[i + 1] - path[i] : path[i] - path[i - 1];
    // The cross product with the upward axis is level, so the band does not tilt to the side. A
    // width of 2 puts its edges 1 unit from the path.
    const Vec3 side = Normalized(glm::cross(Normalized(way), Vec3(0, 1, 0))) * (width * 0.5f);
    const float share = static_cast<float>(i) / static_cast<float>(last);
    for (const float edge : {0.0f, 1.0f}) {
      MeshVertex vertex;
      vertex.position = path[i] + side * (edge * 2 - 1);
      vertex.uv = uv(share, edge);
      vertices.push_back(vertex);
    }
    if (i == last) break;
    const auto first = static_cast<std::uint32_t>(2 * i);
    // Each point owns two vertices. Piece 1 starts at vertex 2 and makes the triangles 2 3 4 and 4
    // 3 5.
    for (const std::uint32_t corner : {0, 1, 2, 2, 1, 3}) indices.push_back(first + corner);
  }
  return Mesh::Make(vertices, indices);
}

void Show(const Component& band, std::shared_ptr<Mesh> mesh) {
  if (auto* renderer = band.object().Get<MeshRenderer>()) renderer->mesh = std::move(mesh);
}

}  // namespace

void MeshLine::SSSS() {
  if (points.size() < 2) return;
  Show(*this, MakeBand(points, Width,
                       [](float share, float side) { return Vec2(share < 1 ? 0 : 1, side); }));
}

void PathRibbon::OnEnabled() { BuildRibbon(SamplePath(controlPoints, resolution), ribbonWidth); }

std::vector<Vec3> PathRibbon::SamplePath(const std::vector<Vec3>& points, int resolution) {
  std::vector<Vec3> path;
  for (std::size_t i = 0; i + 1 < points.size(); ++i)
    for (int piece = 0; piece < resolution; ++piece)
      path.push_back(points[i] + (points[i + 1] - points[i]) *
                                     (static_cast<float>(piece) / static_cast<float>(resolution)));
  // Each piece leaves its end to the next, so the very last point is added here. Three points at a
  // resolution of 4 give 4 + 4 + 1 = 9.
  if (!points.empty()) path.push_back(points.back());
  return path;
}

void PathRibbon::BuildRibbon(const std::vector<Vec3>& path, float width) {
  if (path.size() < 2) return;
  Show(*this, MakeBand(path, width, [](float share, float side) { return Vec2(side, share); }));
}

Vec3 BezierUtil::CalculateCubicBezierPoint(float t, const Vec3& p0, const Vec3& p1,
                                           const Vec3& p2) {
  const float left = 1 - t;
  // A curve with a single control point: at t = 0.5 the weights are 0.25, 0.5 and 0.25. Heights 4,
  // 0 and 4 give 2, so the curve is drawn towards the control point but does not reach it.
  return left * left * p0 + 2 * t * left * p1 + t * t * p2;
}

std::vector<Vec3> BezierUtil::GetBeizerList(const Vec3& start, const Vec3& control, const Vec3& end,
                                            int count) {
  std::vector<Vec3> points;
  // The start is left out and the end included: a count of 4 gives shares 0.25, 0.5, 0.75 and 1.
  for (int i = 1; i <= count; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(count);
    points.push_back(CalculateCubicBezierPoint(share, start, control, end));
    GameLog::Debug("A curve passes {0} {1} {2}", points.back().x, points.back().y, points.back().z);
  }
  return points;
}

void LanternString::OnCreated() {
  // One point more than lanterns: for 3 lanterns the fourth point is `to`, where none hangs.
  const std::vector<Vec3> line = BezierUtil::GetBeizerList(from, low, to, lanterns + 1);
  for (int i = 0; lantern && i < lanterns; ++i)
    lantern->Instantiate(&object(), line[static_cast<std::size_t>(i)], Quat(1, 0, 0, 0));
  if (auto* ribbon = object().Get<PathRibbon>()) {
    ribbon->controlPoints = line;
    // The curve came without its start, and the ribbon would begin at the first lantern.
    ribbon->controlPoints.insert(ribbon->controlPoints.begin(), from);
  }
}

}  // namespace skip
