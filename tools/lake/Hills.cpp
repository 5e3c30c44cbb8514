#include <algorithm>
#include <nlohmann/json.hpp>

#include "Noise.h"
#include "Painting.h"

namespace skip {

// Three rows of hills, the farthest first; each part of a pixel says how much
// one of them covers it. The picture lies as the evening does: see Evening.glsl.
Painting PaintHills(const nlohmann::json& from) {
  const int width = from.at("width"), height = from.at("height");
  const auto& rows = from.at("rows");
  Painting painting(width, height);
  const SkyWall wall(painting, from.at("sight"), from.at("bend"));
  painting.Fill([&](int x, int y) {
    const auto [aside, up, soft] = wall.At(x, y);
    Painting::Pixel pixel{};
    for (std::size_t i = 0; i < std::min<std::size_t>(rows.size(), 4); ++i) {
      const auto& row = rows[i];
      const Noise noise(row.at("seed"), 1024);
      const float rough = noise.Rough(aside * row.at("rough").get<float>() + 40, 7.3f, 6);
      const float top =
          row.at("height").get<float>() + (rough - 0.5f) * row.at("relief").get<float>();
      pixel[i] = std::clamp((top - up) / soft + 0.5f, 0.0f, 1.0f);
    }
    return pixel;
  });
  return painting;
}

}  // namespace skip
