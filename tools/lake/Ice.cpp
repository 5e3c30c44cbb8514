/*
 * Paints ice from two nets of cracks, one coarse and one fine, with frost and snow from noise on
 * top. For each pixel the place is first bent by soft noise, then both nets are asked how far the
 * nearest crack is, and that distance becomes a line. Everything repeats after one picture, the
 * bending too, and this is what keeps the seam away.
 */
#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Noise.h"
#include "Painting.h"

namespace skip {

namespace {

// Plates of ice, one in each cell of a grid that repeats. A crack runs where
// two plates are equally near.
class Plates {
 public:
  Plates(unsigned seed, int count) : count(count), seeds(static_cast<std::size_t>(count * count)) {
    Chance chance(seed);
    for (Seed& one : seeds)
      one = {chance.Between(0.08f, 0.92f), chance.Between(0.08f, 0.92f), chance.Between(0, 1)};
  }
  // How much farther the second nearest plate is than the nearest, in cells: 0 right on a crack.
  struct Edge {
    float far, strength;
  };
  Edge At(float x, float y) const {
    const float column = std::floor(x * static_cast<float>(count)),
                row = std::floor(y * static_cast<float>(count));
    // Any real distance is smaller than 9, as the nine cells looked at lie within three of the
    // place.
    float nearest = 9, next = 9, one = 0, other = 0;
    for (int down = -1; down <= 1; ++down)
      for (int aside = -1; aside <= 1; ++aside) {
        // The cell keeps its unwrapped number for the distance; only the lookup wraps, so a plate
        // beyond the seam is measured where it continues.
        const int i = static_cast<int>(column) + aside, j = static_cast<int>(row) + down;
        const Seed& seed = seeds[static_cast<std::size_t>(Wrap(j) * count + Wrap(i))];
        const float far =
            std::hypot(static_cast<float>(i) + seed.x - x * static_cast<float>(count),
                       static_cast<float>(j) + seed.y - y * static_cast<float>(count));
        // The old nearest moves down to second: distances 0.7, 0.4, 0.5 end as 0.4 and 0.5.
        if (far < nearest)
          next = std::exchange(nearest, far), other = std::exchange(one, seed.strength);
        else if (far < next)
          next = far, other = seed.strength;
      }
    // A sum is the same from both sides of the crack, where the two plates change places. 0.7 and
    // 0.6 give 0.3.
    return {next - nearest, std::fmod(one + other, 1.0f)};
  }

 private:
  struct Seed {
    float x, y, strength;
  };
  // The remainder of a negative number is negative in C++: with 8 cells, -1 must become 7.
  int Wrap(int cell) const { return (cell % count + count) % count; }
  int count;
  std::vector<Seed> seeds;
};

}  // namespace

// Clear ice without a seam. The parts of a pixel: cracks, finer cracks, frost, snow blown over it.
Painting PaintIce(const nlohmann::json& from) {
  const int size = from.at("size");
  const unsigned seed = from.value("seed", 1u);
  const Plates large(seed, from.at("plates")), small(seed + 1, from.at("splinters"));
  const auto soft = [&](unsigned number, float x, float y, int cells) {
    const float scale = static_cast<float>(cells);
    return Noise(seed + number, cells).At(x * scale, y * scale) - 0.5f;
  };
  Painting painting(size, size);
  painting.Fill([&](int column, int row) {
    const float x = (static_cast<float>(column) + 0.5f) / static_cast<float>(size),
                y = (static_cast<float>(row) + 0.5f) / static_cast<float>(size);
    // No crack runs straight.
    const float aside = soft(2, x, y, 8) * 0.1f + soft(3, x, y, 32) * 0.012f,
                along = soft(4, x, y, 8) * 0.1f + soft(5, x, y, 32) * 0.012f;
    const auto crack = large.At(x + aside, y + along);
    const auto fine = small.At(x + aside * 1.5f, y + along * 1.5f);
    const auto near = [](float far, float width) { return std::max(0.0f, 1 - far / width); };
    // Some pixels wide: thinner lines would lie there as stitches.
    const float deep = std::pow(near(crack.far, 0.042f), 1.5f) * (0.35f + 0.65f * crack.strength) +
                       0.28f * std::pow(near(crack.far, 0.14f), 2.0f) * crack.strength;
    // Weaker cracks are left out, which opens gaps in the fine net.
    const float thin =
        fine.strength > 0.45f ? near(fine.far, 0.07f) * (0.2f + 0.5f * fine.strength) : 0;
    const float frost = Noise(seed + 6, 4).Rough(x * 4, y * 4, 5);
    // Snow begins where frost passes 0.5 and is full at 0.7; Save clamps what lies outside 0 to 1.
    return Painting::Pixel{deep, thin, frost, (frost - 0.5f) * 5};
  });
  return painting;
}

}  // namespace skip
