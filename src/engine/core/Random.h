#pragma once

#include <cstdint>

#include "engine/core/Math.h"

namespace skip {

// The game's one source of chance: the same seed gives the same evening.
class Random {
 public:
  explicit Random(std::uint64_t seed) : state(seed) {}
  void Seed(std::uint64_t seed) { state = seed; }

  // From low up to, but not including, high; low when the range is empty.
  int Below(int low, int high);
  int Below(int high) { return Below(0, high); }
  // From low to high, both included.
  int Between(int low, int high) { return Below(low, high + 1); }
  float Between(float low, float high);
  float Unit() { return Between(0.0f, 1.0f); }
  bool Chance(float probability) { return Unit() < probability; }

 private:
  std::uint64_t Next();
  std::uint64_t state;
};

// Any direction of the plane, each as often as any other.
Vec2 RandomUnitVector2(Random& random);

}  // namespace skip
