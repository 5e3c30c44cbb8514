#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Noise.h"
#include "Painting.h"

namespace skip {

// Three rows of hills, the farthest first; each part of a pixel says how much
// one of them covers it. The picture lies as the evening does: see Evening.glsl.
Painting PaintHills(const nlohmann::json& from) {
  const int width = from.at("width"), height = from.at("height");
  const float sight = from.at("sight"), bend = from.at("bend");
  const auto& rows = from.at("rows");
  Painting painting(width, height);
  painting.Fill([&](int x, int y) {
    // From the picture to the wall on which the evening stands: to the side and up.
    const float v = 1 - (static_cast<float>(y) + 0.5f) / static_cast<float>(height);
    const float up = bend * v / (1 - v);
    const float aside =
        ((static_cast<float>(x) + 0.5f) / static_cast<float>(width) * 2 - 1) * sight / (1 - v);
    const float soft = bend / (1 - v) / (1 - v) / static_cast<float>(height);  // one pixel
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
