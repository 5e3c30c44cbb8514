#pragma once

#include "engine/core/Random.h"
#include "shell/util/MathUtil.h"

namespace skip {

// What the vectors of Math.h cannot do by themselves; V is a Vec2 or a Vec3.
namespace VectorUtil {

template <class V>
V ChangeX(V v, float x) {
  return v.x = x, v;
}
template <class V>
V ChangeY(V v, float y) {
  return v.y = y, v;
}
inline Vec3 ChangeZ(Vec3 v, float z) { return v.z = z, v; }
inline Vec3 GetVectorZ(const Vec3& v) { return {0, 0, v.z}; }

template <class V>
V SafeNormalize(const V& v) {
  const float length = glm::length(v);
  return length > 0.00001f ? v / length : V(0);
}
template <class V>
float Angle(const V& from, const V& to) {  // 90 where one has no direction
  const float cosine = glm::dot(SafeNormalize(from), SafeNormalize(to));
  return MathUtil::ToDegree(std::acos(std::clamp(cosine, -1.0f, 1.0f)));
}
// Radians, and not brought back into one turn.
inline float SignedAngle(const Vec2& from, const Vec2& to) {
  return std::atan2(to.y, to.x) - std::atan2(from.y, from.x);
}

inline Vec2 RandomVector2(Random& random, const Vec2& min, const Vec2& max) {
  const float x = random.Between(min.x, max.x);
  return {x, random.Between(min.y, max.y)};
}
inline Vec3 RandomVector3(Random& random, const Vec3& min, const Vec3& max) {
  const Vec2 flat = RandomVector2(random, min, max);
  return {flat, random.Between(min.z, max.z)};
}
inline Quat ToQuaternion(const Vec3& degrees) { return FromEuler(degrees); }

}  // namespace VectorUtil

}  // namespace skip
