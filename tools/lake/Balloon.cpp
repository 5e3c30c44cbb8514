#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Painting.h"

namespace skip {

namespace {

constexpr float kMouth = 0.78f;   // of the envelope, from the top
constexpr float kWidest = 0.44f;  // of the envelope itself

// Half the width of the envelope: a ball above, drawn in to its mouth below.
float Girth(float down) {
  if (down < kWidest) {
    const float off = (down - kWidest) / kWidest;
    return 0.93f * std::sqrt(std::max(0.0f, 1 - off * off));
  }
  return 0.93f * std::pow(std::cos((down - kWidest) / (1 - kWidest) * 1.25f), 0.9f);
}

// Which of its two colours the cloth has.
bool IsBright(const std::string& pattern, int gore, float down) {
  const int row = static_cast<int>(down * 7);
  if (pattern == "checks") return (gore + row) % 2;
  if (pattern == "belt") return down > 0.36f && down < 0.56f ? gore % 2 : row % 2;
  return gore % 2;  // stripes
}

}  // namespace

// The parts of a pixel: balloon, bright cloth, light (of the burner and the sun), basket.
Painting PaintBalloon(const nlohmann::json& from) {
  const std::string pattern = from.at("pattern");
  Painting painting(from.at("width"), from.at("height"));
  const float half = static_cast<float>(painting.width) / 2;
  painting.Fill([&](int x, int y) {
    const float aside = (static_cast<float>(x) + 0.5f) / half - 1;
    const float below = (static_cast<float>(y) + 0.5f) / static_cast<float>(painting.height);
    const float down = below / kMouth;
    Painting::Pixel pixel{};
    auto& [cover, bright, light, basket] = pixel;
    const float girth = down < 1 ? Girth(down) : 0;
    if (girth > 0) {
      cover = std::clamp((girth - std::abs(aside)) * half + 0.5f, 0.0f, 1.0f);
      const float turn = std::asin(std::clamp(aside / girth, -1.0f, 1.0f));
      const float gores = turn / 3.14159265f * 9 + 10.5f;
      const float seam = std::abs(gores - std::floor(gores) - 0.5f) * 2;
      bright = IsBright(pattern, static_cast<int>(gores), down);
      light = 0.55f + 0.3f * std::sin(turn + 0.5f) +
              0.25f * std::max(0.0f, down - 0.35f) * std::cos(turn) - 0.18f * std::pow(seam, 6.0f);
    }
    const float ropes = 0.13f + 0.05f * (0.9f - below) / 0.14f;
    if (below > 0.76f && below < 0.9f && std::abs(std::abs(aside) - ropes) < 0.012f)
      cover = std::max(cover, 0.7f), basket = 1, light = 0.3f;
    if (below > 0.88f && below < 0.985f && std::abs(aside) < 0.155f)
      cover = basket = 1, light = 0.45f + 0.8f * aside;
    return pixel;
  });
  return painting;
}

}  // namespace skip
