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
inline Color ChangeA(const Color& color, float a) { return color.WithAlpha(a); }
template <class V>
V GetVectorX(const V& v) {
  return ChangeX(V(0), v.x);
}
template <class V>
V GetVectorY(const V& v) {
  return ChangeY(V(0), v.y);
}
inline Vec3 GetVectorZ(const Vec3& v) { return {0, 0, v.z}; }

inline bool NotZero(const Vec3& v) { return glm::dot(v, v) > 0.000001f; }
template <class V>
float Distance(const V& a, const V& b) {  // squared, which is enough to compare
  return glm::dot(b - a, b - a);
}
template <class V>
V Project(const V& v, const V& onto) {  // zero onto what has no direction
  const float length = glm::dot(onto, onto);
  return length > 0 ? onto * (glm::dot(v, onto) / length) : V(0);
}
template <class V>
V Reflect(const V& v, const V& normal) {
  return v - 2 * glm::dot(v, normal) * normal;
}
template <class V>
V SafeNormalize(const V& v) {
  const float length = glm::length(v);
  return length > 0.00001f ? v / length : V(0);
}
template <class V>
V ClampMagnitude(const V& v, float most) {
  return glm::length(v) <= most ? v : SafeNormalize(v) * most;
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

inline Vec3 ClosestPointOnLineSegment(const Vec3& point, const Vec3& start, const Vec3& end) {
  const Vec3 way = end - start;
  const float length = glm::dot(way, way);
  return length > 0 ? start + way * Clamp01(glm::dot(point - start, way) / length) : start;
}
// Between both ends. The tolerance grows with their distance.
inline bool IsPointOnLine(const Vec3& point, const Vec3& start, const Vec3& end,
                          float tolerance = 0.00001f) {
  const Vec3 there = point - start, way = end - start;
  return glm::length(glm::cross(there, way)) < tolerance && glm::dot(there, way) >= 0 &&
         glm::length(there) <= glm::length(way);
}

inline Vec3 RandomUnitVector3(Random& random) {  // each direction as often as any other
  const float z = random.Between(-1.0f, 1.0f);
  return Vec3(RandomUnitVector2(random) * std::sqrt(1 - z * z), z);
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
