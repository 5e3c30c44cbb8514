#pragma once

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

// Small sums that come up everywhere. Angles in degrees unless a name says otherwise.
namespace MathUtil {

constexpr float ToRadian(float degrees) { return degrees * 0.017453292f; }
constexpr float ToDegree(float radians) { return radians * 57.29578f; }
template <class T>
T Positive(T value) {
  return std::max(value, T(0));
}
// Up from the half, or from another share of the way to the next whole number.
inline int RoundToInt(float value, float limit) {
  const float next = std::ceil(value);
  return static_cast<int>(next) - (next - value > 1 - limit ? 1 : 0);
}
inline int CeilToEven(float value) { return 2 * CeilToInt(value / 2); }
inline int ToEven(float value) { return 2 * skip::RoundToInt(value / 2); }
int ToClosestPowerOfTwo(int value, int max = 512);
// The two ends may stand in either order.
template <class T>
T Clamp(T value, T a, T b) {
  return std::clamp(value, std::min(a, b), std::max(a, b));
}
template <class T>
bool IsBetween(const T& value, const T& a, const T& b) {
  return std::min(a, b) <= value && value <= std::max(a, b);
}
// From -180 to 180.
inline float ClampAngle180(float angle) {
  if (!std::isfinite(angle)) return 0;
  const float rest = std::fmod(angle, 360.0f);
  return rest > 180 ? rest - 360 : rest < -180 ? rest + 360 : rest;
}
// From 0 up to `length`, also for what lies below 0.
constexpr int Mod(int value, int length) {
  if (length < 1) return 0;
  const int rest = value % length;
  return rest < 0 ? rest + length : rest;
}
template <class List>
bool IsIndexOf(int index, const List& list) {
  return index >= 0 && index < static_cast<int>(std::size(list));
}

// --- as text
std::string ToD2(int value);         // 07; what is below 0 counts as nothing, "--"
std::string ToMinute(int seconds);   // 02:05, without whole hours
std::string ToHour(int seconds);     // 25:02:05
std::string ToNO(int place);         // 1st, 2nd, 3rd, 4th …
std::string ToF2(float value);       // two places behind the point
std::string ToPercent(float share);  // 12%

}  // namespace MathUtil

}  // namespace skip
