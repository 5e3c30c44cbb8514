/*
 * Small helpers for numbers, vectors, colours and rotations. The conversions to whole numbers all
 * end in ToInt, and the mixing functions all hold t with Clamp01, so limits are kept in one place
 * each.
 */
#include "engine/core/Math.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace skip {

int RoundToInt(float value) { return ToInt(std::nearbyint(static_cast<double>(value))); }

int ToInt(double value) {
  if (!std::isfinite(value)) return 0;
  // Casting a double outside the range of int is undefined, so it is clamped first: 3e9 becomes
  // 2147483647.
  constexpr double low = std::numeric_limits<int>::min(), high = std::numeric_limits<int>::max();
  return static_cast<int>(std::clamp(value, low, high));
}

int CeilToInt(double value) { return ToInt(std::ceil(value)); }
int FloorToInt(double value) { return ToInt(std::floor(value)); }

float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }

float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
Vec3 Lerp(const Vec3& a, const Vec3& b, float t) { return a + (b - a) * Clamp01(t); }
Color Lerp(const Color& a, const Color& b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

float MoveTowards(float from, float target, float step) {
  if (std::abs(target - from) <= step) return target;
  return from + std::copysign(step, target - from);
}

Vec3 MoveTowards(const Vec3& from, const Vec3& target, float step) {
  const Vec3 way = target - from;
  const float length = glm::length(way);
  if (length <= step || length == 0) return target;
  return from + way * (step / length);
}

Vec3 Normalized(const Vec3& v) {
  const float length = glm::length(v);
  return length > 1e-5f ? v / length : Vec3(0);
}

// The caller keeps the velocity from call to call, one for each value that is followed; it carries
// the motion over when the target changes.
float SmoothDamp(float from, float target, float& velocity, float time, float elapsed) {
  if (time <= 0) {
    velocity = 0;
    return target;
  }
  if (elapsed <= 0) return from;
  const float omega = 2 / time, x = omega * elapsed;
  // Close to e to the power of -x, but cheaper: for x = 1 it gives 0.368.
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float distance = from - target;
  const float pull = (velocity + omega * distance) * elapsed;
  velocity = (velocity - omega * pull) * decay;
  const float result = target + (distance + pull) * decay;
  // Both sides are true when a rise went past the target, both false when a fall reached or passed
  // it.
  if ((target - from > 0) == (result > target)) {  // never beyond the target
    velocity = 0;
    return target;
  }
  return result;
}

Quat FromEuler(const Vec3& degrees) {
  const Vec3 r = glm::radians(degrees);
  return glm::angleAxis(r.y, Vec3(0, 1, 0)) * glm::angleAxis(r.x, Vec3(1, 0, 0)) *
         glm::angleAxis(r.z, Vec3(0, 0, 1));
}

Vec3 ToEuler(const Quat& rotation) {
  const glm::mat3 m = glm::mat3_cast(rotation);
  Vec3 r;
  // Rounding can push the sine slightly past 1, where asin would give NaN.
  const float sinX = std::clamp(-m[2][1], -1.0f, 1.0f);
  r.x = std::asin(sinX);
  if (std::abs(sinX) < 0.99999f) {
    r.y = std::atan2(m[2][0], m[2][2]);
    r.z = std::atan2(m[0][1], m[1][1]);
  } else {  // looking straight up or down: all turn counts as y
    r.y = std::atan2(-m[0][2], m[0][0]);
    r.z = 0;
  }
  Vec3 degrees = glm::degrees(r);
  for (int i = 0; i < 3; ++i) {
    if (degrees[i] < 0) degrees[i] += 360;
    // A tiny negative angle plus 360 rounds to exactly 360 in a float, which has to become 0.
    if (degrees[i] >= 360) degrees[i] -= 360;
  }
  return degrees;
}

}  // namespace skip
