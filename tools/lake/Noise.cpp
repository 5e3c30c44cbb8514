/*
 * Makes repeating noise by hashing the corners of a grid and blending smoothly between them. Rough
 * stacks such layers, and PaintNoise puts four of these stacks, ever finer, into the parts of one
 * pixel. No state changes after construction, so threads may share a Noise.
 */
#include "Noise.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "Painting.h"

namespace skip {

float Noise::Corner(int x, int y, int wrap) const {
  const auto column = static_cast<unsigned>((x % wrap + wrap) % wrap);
  const auto row = static_cast<unsigned>((y % wrap + wrap) % wrap);
  // Unsigned, so that overflow wraps and the same corner gives the same number everywhere.
  unsigned mixed = column * 0x8DA6B343u ^ row * 0xD8163841u ^ seed * 0xCB1AB31Fu;
  mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
  mixed = (mixed ^ mixed >> 12) * 0x297A2D39u;
  return static_cast<float>((mixed ^ mixed >> 15) & 0xFFFF) / 65535;
}

float Noise::Layer(float x, float y, int wrap) const {
  const float column = std::floor(x), row = std::floor(y);
  // Flat at 0 and at 1, so no crease shows where cells meet.
  const auto bend = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
  const float u = bend(x - column), v = bend(y - row);
  const int i = static_cast<int>(column), j = static_cast<int>(row);
  const float upper = std::lerp(Corner(i, j, wrap), Corner(i + 1, j, wrap), u);
  const float lower = std::lerp(Corner(i, j + 1, wrap), Corner(i + 1, j + 1, wrap), u);
  return std::lerp(upper, lower, v);
}

float Noise::At(float x, float y) const { return Layer(x, y, repeat); }

// Dividing by the summed strengths keeps the result within 0 to 1; three octaves weigh 1.75. There
// must be at least one.
float Noise::Rough(float x, float y, int octaves) const {
  float sum = 0, whole = 0, strength = 1;
  int wrap = repeat;
  for (int i = 0; i < octaves; ++i) {
    sum += strength * Layer(x, y, wrap);
    whole += strength;
    strength /= 2;
    // The wrap doubles along with the place, so every octave closes at the same edge.
    x *= 2, y *= 2, wrap *= 2;
  }
  return sum / whole;
}

// Four pictures in one, from coarse to fine.
Painting PaintNoise(const nlohmann::json& from) {
  const int size = from.at("size"), cells = from.at("cells"), octaves = from.at("octaves");
  Painting painting(size, size);
  painting.Fill([&](int x, int y) {
    Painting::Pixel pixel;
    for (unsigned part = 0; part < 4; ++part) {
      // With 4 cells the parts have 4, 8, 16 and 32.
      const int repeat = cells << part;
      const float step = static_cast<float>(repeat) / static_cast<float>(size);
      const float value = Noise(part + 1, repeat)
                              .Rough((static_cast<float>(x) + 0.5f) * step,
                                     (static_cast<float>(y) + 0.5f) * step, octaves);
      // More contrast around the middle: 0.3 becomes 0.2.
      pixel[part] = (value - 0.5f) * 1.5f + 0.5f;
    }
    return pixel;
  });
  return painting;
}

}  // namespace skip
