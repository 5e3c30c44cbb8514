/*
 * Makes clouds out of many balls, in two ways. Towers on the horizon are drawn once as sorted
 * lists of balls, which are then only read while each pixel is put together from the balls that
 * reach it. Clouds from above go the other way: ball after ball is painted into one shared
 * picture, on one thread, and what is there already decides how the next one blends in. One Chance
 * feeds each list, so adding or moving a draw changes all that follow it.
 */
#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Painting.h"

namespace skip {

namespace {

// Clouds are heaps of balls, each lit as a ball is.
struct Ball {
  // Shares of the picture in PaintHeaps, places on the SkyWall in Bank, where height stays 0.
  float x, y, radius, height = 0;
};

// Towers of cloud along the horizon: wide below, small balls on top.
std::vector<Ball> Bank(unsigned seed, const nlohmann::json& from) {
  Chance chance(seed);
  const float low = from.at("lowest"), high = from.at("highest");
  const float small = from.at("smallest"), large = from.at("largest");
  std::vector<Ball> balls;
  for (int tower = from.at("towers"); tower > 0; --tower) {
    const float middle = chance.Between(-1.15f, 1.15f);
    // Lower where the road leads.
    const float height =
        chance.Between(low, high) * (0.55f + 0.75f * std::min(1.0f, std::abs(middle) * 1.6f));
    // A height of 0.25 gives 14 + 40 = 54 balls, spread 0.225 to either side at the foot and
    // closing in towards the top.
    const int count = static_cast<int>(14 + height * 160);
    for (int i = 0; i < count; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(count);
      const float wide = std::pow(1 - share, 0.7f) * (0.1f + 0.5f * height);
      const float aside = middle + chance.Between(-wide, wide);
      const float up = height * share + chance.Between(-0.004f, 0.004f);
      balls.push_back({aside, up, chance.Between(small, large) * (1.15f - 0.75f * share)});
    }
  }
  // Highest first, since PuffAt lays later balls over earlier ones: the lower ones come to lie in
  // front.
  std::sort(balls.begin(), balls.end(), [](const Ball& a, const Ball& b) { return a.y > b.y; });
  return balls;
}

struct Puff {
  float cover = 0, light = 0;
};

Puff PuffAt(const std::vector<Ball>& balls, const SkyWall::Place& at, float sun) {
  Puff puff;
  for (const Ball& ball : balls) {
    const float x = at.aside - ball.x, y = at.up - ball.y;
    const float reach = ball.radius + at.pixel;
    // The reach is a pixel larger than the ball, or its soft edge would be cut off.
    if (std::abs(x) > reach || std::abs(y) > reach) continue;
    const float cover = std::clamp((ball.radius - std::hypot(x, y)) / at.pixel + 0.5f, 0.0f, 1.0f);
    const float way = sun - ball.x;
    // The last factor is nearly -1 or 1, but passes smoothly through 0 for balls right under the
    // sun, so the lit side does not flip from one ball to the next.
    const float light =
        0.5f + 0.34f * y / ball.radius + 0.3f * x / ball.radius * way / std::hypot(way, 0.05f);
    // Two balls that each cover half give 0.5, then 0.75.
    puff.cover += (1 - puff.cover) * cover;
    puff.light += (light - puff.light) * cover;
  }
  return puff;
}

}  // namespace

// On the wall of the sky. The parts of a pixel: the far bank, the near one, how
// much light falls on what is seen there.
Painting PaintCumulus(const nlohmann::json& from) {
  Painting painting(from.at("width"), from.at("height"));
  const SkyWall wall(painting);
  const unsigned seed = from.value("seed", 1u);
  const auto far = Bank(seed, from.at("far")), near = Bank(seed + 1, from.at("near"));
  const float sun = from.at("sun");
  painting.Fill([&](int x, int y) {
    const SkyWall::Place at = wall.At(x, y);
    const Puff behind = PuffAt(far, at, sun), before = PuffAt(near, at, sun);
    return Painting::Pixel{behind.cover, before.cover,
                           before.cover > 0.5f ? before.light : behind.light, 0};
  });
  return painting;
}

// The top of the clouds, without a seam: height, and light from the sun's side.
Painting PaintHeaps(const nlohmann::json& from) {
  const int size = from.at("size");
  Chance chance(from.value("seed", 1u));
  std::vector<Ball> balls;
  for (int heap = from.at("heaps"); heap > 0; --heap) {
    const Ball base{chance.Between(0, 1), chance.Between(0, 1), chance.Between(0.06f, 0.12f),
                    chance.Between(0, 0.12f)};
    balls.push_back(base);
    for (int i = 0; i < 16; ++i) {
      const float turn = chance.Between(0, 6.2831853f), far = chance.Between(0.2f, 1);
      balls.push_back({base.x + base.radius * far * std::cos(turn),
                       base.y + base.radius * far * std::sin(turn),
                       base.radius * chance.Between(0.22f, 0.55f),
                       chance.Between(0.1f, 0.22f) * (1.25f - far)});
    }
  }
  Painting painting(size, size);
  // Bare ground: height 0 and a dim light, for the first balls to blend with.
  for (Painting::Pixel& pixel : painting.pixels) pixel = {0, 0.3f, 0, 0};
  const float whole = static_cast<float>(size);
  // Rounds down, as places left of the picture are negative and a plain cast would pull them
  // towards 0.
  const auto edge = [&](float place) { return static_cast<int>(std::floor(place * whole)); };
  for (const Ball& ball : balls)
    for (int y = edge(ball.y - ball.radius); y <= edge(ball.y + ball.radius); ++y)
      for (int x = edge(ball.x - ball.radius); x <= edge(ball.x + ball.radius); ++x) {
        const float aside = ((static_cast<float>(x) + 0.5f) / whole - ball.x) / ball.radius;
        const float along = ((static_cast<float>(y) + 0.5f) / whole - ball.y) / ball.radius;
        const float bulge = 1 - aside * aside - along * along;
        if (bulge <= 0) continue;
        const float up = std::sqrt(bulge);
        const float height = (ball.height + ball.radius * up * 0.8f + 0.05f) / 0.4f;
        // Adding size once is enough: no ball reaches further out than 0.12 + 0.12 * 0.55 = 0.186
        // of the picture.
        Painting::Pixel& pixel = painting.At((x + size) % size, (y + size) % size);
        // Where two balls meet, one goes softly over into the other.
        const float rim = std::min(bulge * 5, 1.0f);  // and none ends in a step
        // Nothing shows of a ball 0.075 lower than what is there, and all of it once it is 0.115
        // higher.
        const float over = rim * std::clamp((height - pixel[0] + 0.075f) / 0.19f, 0.0f, 1.0f);
        const float light = 0.5f + 0.5f * (0.12f * aside - 0.72f * along + 0.68f * up);
        pixel[1] += (light - pixel[1]) * over;
        // Heights only grow, so a lower ball never digs into a higher one.
        pixel[0] += std::max(height - pixel[0], 0.0f) * rim;
      }
  return painting;
}

}  // namespace skip
