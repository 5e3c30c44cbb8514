#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Painting.h"

namespace skip {

// Pines side by side, each in a column of its own. The parts of a pixel: tree,
// snow on it, light that comes past its edge from behind.
Painting PaintPines(const nlohmann::json& from) {
  const auto& trees = from.at("trees");
  Painting painting(from.at("width"), from.at("height"));
  const int column = painting.width / static_cast<int>(trees.size());
  painting.Fill([&](int x, int y) {
    const auto& tree = trees[static_cast<std::size_t>(x / column)];
    const float number = static_cast<float>(x / column), across = static_cast<float>(x % column);
    const float tall = tree.at("tall").get<float>() * static_cast<float>(painting.height);
    const float up = static_cast<float>(painting.height - 1 - y), share = up / tall;
    const float aside = across + 0.5f - static_cast<float>(column) / 2;
    Painting::Pixel pixel{};
    if (share >= 1) return pixel;
    constexpr float kTrunk = 0.07f;
    if (share < kTrunk) {
      pixel = {std::clamp(5.5f - std::abs(aside), 0.0f, 1.0f), 0.05f, 0, 0};
      return pixel;
    }
    // Tiers of boughs, each wide below; they hang at their ends.
    const float rise = (share - kTrunk) / (1 - kTrunk);
    const float tier = rise * tree.at("tiers").get<float>(), row = std::floor(tier);
    const float whole =
        tree.at("wide").get<float>() * static_cast<float>(column) / 2 * std::pow(1 - rise, 0.92f);
    const float half = whole * (1 - 0.62f * std::pow(tier - row, 0.8f)) + 1;
    const float out = aside / half, hang = tier - row + 0.38f * out * out;
    const float needles = 0.05f * std::sin(across * 0.3f + number * 7 + row * 2.1f) +
                          0.03f * std::sin(across * 0.71f + row * 3 + up * 0.12f);
    pixel[0] = std::clamp((1 + needles * 1.8f - std::abs(out)) * half * 0.5f + 0.3f, 0.0f, 1.0f);
    const float snow =
        0.4f - hang * 0.62f + needles * 2 + 0.125f * std::sin(across * 0.31f + row * 1.7f);
    pixel[1] = std::clamp(snow * 2.4f, 0.0f, 1.0f) *
               (0.55f + 0.45f * std::clamp(0.5f + 0.5f * out, 0.0f, 1.0f));
    pixel[2] = std::max(0.0f, std::abs(out) - 0.72f) * 3;
    return pixel;
  });
  return painting;
}

}  // namespace skip
