/*
 * Paints two rows of towers, far and near, as outlines against the sky. Each Skyline is laid out
 * once from its seed and then only read; for every pixel, SkyWall gives the place, Skyline the
 * tower standing there, and the tower its roof line. Windows and band come from the far row alone.
 */
#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Noise.h"
#include "Painting.h"

namespace skip {

namespace {

struct Tower {
  float left, width, height, band;
  enum Roof { Flat, Gable, Spire } roof;

  // Expects a place within the tower; off runs from 0 in its middle to 1 at its sides. A gable
  // falls to 0.78 of the height there, while a spire drops to shoulders of 0.72 beyond 0.45.
  float Top(float aside) const {
    const float off = std::abs(2 * (aside - left) / width - 1);
    if (roof == Gable) return height * (1 - 0.22f * off);
    if (roof == Spire) return height * (off > 0.45f ? 0.72f : 1 - 0.5f * off);
    return height;
  }
};

struct Skyline {
  Skyline(unsigned seed, const nlohmann::json& from) {
    Chance chance(seed);
    const float low = from.at("lowest"), high = from.at("highest"), width = from.at("wide"),
                spires = from.at("spires");
    // Each tower starts where the last one ended, so they are sorted and without gaps, as At
    // needs. The width must be above 0, or the row would never get to its end.
    for (float left = -1.2f; left < 1.2f; left += towers.back().width) {
      const bool spire = chance.Between(0, 1) < spires;
      const float wide = width * chance.Between(0.65f, 1.35f), tall = chance.Between(low, high);
      const auto roof = spire ? Tower::Spire : chance.Below(3) == 0 ? Tower::Gable : Tower::Flat;
      towers.push_back({left, wide * (spire ? 0.55f : 1), tall * (spire ? 1.25f : 1),
                        chance.Between(0, 1), roof});
    }
  }
  // Null beside the row, which happens high in the picture, where the wall shows places further
  // out.
  const Tower* At(float aside) const {
    const auto next = std::find_if(towers.begin(), towers.end(), [&](const Tower& tower) {
      return aside < tower.left + tower.width;
    });
    return next == towers.end() || aside < next->left ? nullptr : &*next;
  }
  std::vector<Tower> towers;
};

// Windows stand in a grid, and not all of them are lit.
float WindowAt(const Tower& tower, float aside, float up) {
  constexpr float kWide = 0.0095f, kTall = 0.0125f;
  const float column = (aside - tower.left) / kWide, row = up / kTall;
  const float x = column - std::floor(column), y = row - std::floor(row);
  // Whole numbers go in, so a window has one brightness throughout. The seed comes from the band:
  // 0.5 gives 501.
  const float lit = Noise(static_cast<unsigned>(tower.band * 1000) + 1, 1024)
                        .At(std::floor(column), std::floor(row));
  return x > 0.2f && x < 0.8f && y > 0.25f && y < 0.8f && lit < 0.62f ? 0.35f + lit : 0;
}

}  // namespace

// A town under the sky, on the wall where a sky is painted. The parts of a
// pixel: far towers, near roofs, windows, and the part of the spectrum that lights them.
Painting PaintTown(const nlohmann::json& from) {
  Painting painting(from.at("width"), from.at("height"));
  const SkyWall wall(painting);
  const unsigned seed = from.value("seed", 1u);
  const Skyline far(seed, from.at("far")), near(seed + 1, from.at("near"));
  painting.Fill([&](int x, int y) {
    const auto [aside, up, soft] = wall.At(x, y);
    // Copied under their own names, since lambdas could not capture structured bindings before
    // C++20.
    const auto covers = [&, aside = aside, up = up, soft = soft](const Tower* tower) {
      return tower ? std::clamp((tower->Top(aside) - up) / soft + 0.5f, 0.0f, 1.0f) : 0;
    };
    const Tower* tower = far.At(aside);
    // The top tenth below the roof line stays without windows.
    const bool inside = tower && up < tower->Top(aside) * 0.9f;
    return Painting::Pixel{covers(tower), covers(near.At(aside)),
                           inside ? WindowAt(*tower, aside, up) : 0, tower ? tower->band : 0};
  });
  return painting;
}

}  // namespace skip
