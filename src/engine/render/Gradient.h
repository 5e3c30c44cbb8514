#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace skip {

// Colours along a way from 0 to 1. Colour and alpha have keys of their own, in
// order; before the first and after the last key nothing changes. No keys: white.
//
// Authored as [[0, "#RRGGBBAA"], [1, …]], or with keys for each:
//   { "colors": [[0, "#RRGGBB"], …], "alphas": [[0, 1], …] }
struct Gradient {
  struct ColorKey {
    float time = 0;
    Color color;  // its alpha does not count
  };
  struct AlphaKey {
    float time = 0, alpha = 1;
  };
  std::vector<ColorKey> colors;
  std::vector<AlphaKey> alphas;

  Color At(float time) const;
};

// A number along a way from 0 to 1, straight between its keys. No keys: 1.
// Authored as [[0, value], …].
struct Curve {
  struct Key {
    float time = 0, value = 1;
  };
  std::vector<Key> keys;

  float At(float time) const;
};

// A value that is drawn anew each time. Authored as one value or as a pair of them.
struct Range {
  float low = 0, high = 0;
  float At(float share) const { return low + (high - low) * share; }
};
struct ColorRange {
  Color low, high;
  Color At(float share) const { return Lerp(low, high, share); }
};

class Authored;
void ReadAuthored(const Authored& from, Gradient& to);
void ReadAuthored(const Authored& from, Curve& to);
void ReadAuthored(const Authored& from, Range& to);
void ReadAuthored(const Authored& from, ColorRange& to);

}  // namespace skip
