#include <cmath>
#include <nlohmann/json.hpp>

#include "Painting.h"

namespace skip {

// Many plain waves over each other, as the wind makes them; each fits the
// picture a whole number of times, so that it has no seam. The parts of a pixel:
// the slope to the side and into the distance, glints on the crests, the height.
Painting PaintWaves(const nlohmann::json& from) {
  const int size = from.at("size"), count = from.at("waves");
  const float longest = from.at("longest"), shortest = from.at("shortest");  // a share of the size
  const float spread = from.at("spread");  // how far they stray from the wind, degrees
  const float glints = from.at("glints");  // how high a crest shines: 0 to 1

  struct Wave {
    float across, along, phase, height;
  };
  std::vector<Wave> waves;
  Chance chance(from.value("seed", 1u));
  const auto draw = [&](float low, float high) { return chance.Between(low, high); };
  const float turn = 2 * 3.14159265f;
  float power = 0;
  for (int i = 0; i < count; ++i) {
    const float length = longest * std::pow(shortest / longest, draw(0, 1));
    const float angle = (draw(-1, 1) + draw(-1, 1)) / 2 * spread * turn / 360;
    const Wave wave{std::round(std::sin(angle) / length), std::round(std::cos(angle) / length),
                    draw(0, turn), 1};
    if (wave.across == 0 && wave.along == 0) continue;
    waves.push_back(wave);
    waves.back().height = 1 / std::hypot(wave.across, wave.along);  // all are equally steep
    power += 0.5f;
  }
  const float steepness = std::sqrt(power), step = turn / static_cast<float>(size);

  Painting painting(size, size);
  painting.Fill([&](int x, int y) {
    float across = 0, along = 0, height = 0;
    for (const Wave& wave : waves) {
      const float angle = wave.phase + step * (wave.across * static_cast<float>(x) -
                                               wave.along * static_cast<float>(y));
      const float slope = std::cos(angle) * wave.height;
      across += slope * wave.across;
      along += slope * wave.along;
      height += std::sin(angle) * wave.height;
    }
    across /= steepness, along /= steepness;
    const float glint = std::clamp((along - glints) / (3 - glints), 0.0f, 1.0f);
    return Painting::Pixel{0.5f + across / 6, 0.5f + along / 6, std::sqrt(glint),
                           0.5f + height / steepness * from.at("heights").get<float>()};
  });
  return painting;
}

}  // namespace skip
