/*
 * Mixes one colour channel of a lower layer with one of an upper layer, without any state. The
 * functions share one signature, so some ignore the threshold. Results are not clamped:
 * LinearDodge of 0.7 and 0.6 gives 1.3.
 */
#include "effects/colors/ColorBlend.h"

#include <cmath>

namespace skip::ColorBlend {

float Multiply(float base, float over, float) { return base * over; }
float Screen(float base, float over, float) { return 1 - (1 - over) * (1 - base); }
float LinearDodge(float base, float over, float) { return base + over; }
float LinearBurn(float base, float over, float) { return base + over - 1; }

float ColorDodge(float base, float over, float) {
  // A full upper channel would divide by 0, so it answers 1, even over black.
  return over == 1 ? 1 : base + base * over / (1 - over);
}

float ColorBurn(float base, float over, float) {
  return over == 0 ? 0 : base - (1 - over) * (1 - base) / over;
}

float Overlay(float base, float over, float threshold) {
  return base <= threshold ? base * over / threshold : 1 - (1 - over) * (1 - base) / threshold;
}

float HardLight(float base, float over, float threshold) {
  return over <= threshold ? base * over / threshold : 1 - (1 - over) * (1 - base) / threshold;
}

float SoftLight(float base, float over, float threshold) {
  // With a threshold of 0.5 both halves give the base unchanged at over 0.5, so they join without
  // a step.
  return over <= threshold ? (1 - 2 * over) * base * base + over * base / threshold
                           : (2 * over - 1) * std::sqrt(base) + (1 - over) * base / threshold;
}

float VividLight(float base, float over, float threshold) {
  // Both ends are answered first, since each would make one of the divisors below 0.
  if (over == 0) return 0;
  if (over == 1) return 1;
  return over <= threshold ? base - (1 - 2 * over) * (1 - base) / (2 * over)
                           : base + (2 * over - 1) * base / (2 * (1 - over));
}

}  // namespace skip::ColorBlend
