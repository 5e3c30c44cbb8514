#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Painting.h"

namespace skip {

namespace {

constexpr float kTrunk = 0.09f;  // share of its height below the lowest boughs
constexpr float kReach = 1.75f;  // how many rows high a tier is, unless the tree ends there
constexpr int kFine = 3;         // looks at each pixel from so many places, both ways

float Soft(float low, float high, float value) {
  const float share = std::clamp((value - low) / (high - low), 0.0f, 1.0f);
  return share * share * (3 - 2 * share);
}

// Boughs lie in tiers, each wide and drooping below, with snow on what looks up and
// shade under the next one. `aside` is -1 to 1, `rise` 0 to 1 from the lowest bough.
Painting::Pixel Boughs(float aside, float rise, float wide, int tiers, float number) {
  for (int tier = tiers - 1; tier >= 0; --tier) {
    const float row = static_cast<float>(tier), step = row * 2.4f + number * 1.7f;
    const float up = (rise * static_cast<float>(tiers) - row) /
                     std::min(kReach, static_cast<float>(tiers - tier));
    const float lean = 0.06f * std::sin(step * 3);
    const float foot =
        wide * (1 - row / (static_cast<float>(tiers) + 0.6f)) * (1 + 0.07f * std::sin(step * 5));
    const float out = (aside - lean * foot) / foot;
    const float fringe =
        0.035f * std::abs(std::sin(out * 7.5f + step)) + 0.02f * std::sin(out * 17 + step * 2);
    const float hem = up + 0.13f * out * out - fringe;  // above the edge of this tier
    const float edge =
        std::pow(std::clamp(1 - up, 0.0f, 1.0f), 1.2f) + 2.5f * std::min(up, 0.0f) - std::abs(out);
    if (hem < 0 || edge < 0 || up > 1) continue;
    const float wave = 0.05f * std::sin(out * 6 + step * 4) + 0.03f * std::sin(out * 13 + step);
    const float snow = Soft(0.13f, 0.21f, hem + wave) * (1 - 0.75f * Soft(0.36f, 0.62f, hem));
    return {1, snow * (0.72f + 0.28f * Soft(-0.7f, 0.5f, out)), Soft(0.2f, 0, edge), 0};
  }
  return {};
}

}  // namespace

// Pines side by side, each in a column of its own. The parts of a pixel: tree,
// snow on it, light that comes past its edge from behind.
Painting PaintPines(const nlohmann::json& from) {
  const auto& trees = from.at("trees");
  Painting painting(from.at("width"), from.at("height"));
  const int column = painting.width / static_cast<int>(trees.size());
  painting.Fill([&](int x, int y) {
    const auto& tree = trees[static_cast<std::size_t>(x / column)];
    const float tall = tree.at("tall").get<float>() * static_cast<float>(painting.height);
    Painting::Pixel sum{};
    for (int place = 0; place < kFine * kFine; ++place) {
      const auto shift = [](int step) { return (static_cast<float>(step) + 0.5f) / kFine; };
      const float aside =
          (static_cast<float>(x % column) + shift(place % kFine)) / static_cast<float>(column) * 2 -
          1;
      const float share =
          (static_cast<float>(painting.height - 1 - y) + shift(place / kFine)) / tall;
      Painting::Pixel part = Boughs(aside, (share - kTrunk) / (1 - kTrunk), tree.at("wide"),
                                    tree.at("tiers"), static_cast<float>(x / column));
      if (part[0] == 0 && share < kTrunk * 1.6f && std::abs(aside) < 0.045f)
        part = {1, 0.05f, 0, 0};
      for (std::size_t i = 0; i < sum.size(); ++i) sum[i] += part[i] / (kFine * kFine);
    }
    // What is half tree keeps the tree's colour.
    if (sum[0] > 0) sum[1] /= sum[0], sum[2] /= sum[0];
    return sum;
  });
  return painting;
}

}  // namespace skip
