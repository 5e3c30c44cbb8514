/*
 * Draws integers, floats and directions from one 64-bit state. Each call of Next moves it on, so
 * an added or dropped draw shifts the results after it.
 */
#include "engine/core/Random.h"

#include <cmath>

namespace skip {

std::uint64_t Random::Next() {  // splitmix64: small, quick, and the same everywhere
  std::uint64_t z = (state += 0x9E3779B97F4A7C15u);
  z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
  z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
  return z ^ (z >> 31);
}

int Random::Below(int low, int high) {
  if (high <= low) return low;
  // Widened first: from -2000000000 to 2000000000 the difference would overflow an int.
  const auto range = static_cast<std::uint64_t>(static_cast<std::int64_t>(high) - low);
  return static_cast<int>(low + static_cast<std::int64_t>(Next() % range));
}

float Random::Between(float low, float high) {
  // 24 bits fit a float exactly, so unit reaches both 0 and 1.
  const float unit = static_cast<float>(Next() >> 40) / static_cast<float>((1u << 24) - 1);
  return low + (high - low) * unit;
}

Vec2 RandomUnitVector2(Random& random) {
  const float angle = random.Between(0.0f, 2 * kPi);
  return {std::cos(angle), std::sin(angle)};
}

}  // namespace skip
