#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace skip {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

// Straight (not premultiplied) colour, each part 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

constexpr float kPi = 3.14159265358979f;

// Nearest whole number, ties to the even one; what is not finite counts as 0.
int RoundToInt(float value);
// The whole part, cut toward zero; what is not finite counts as 0.
int ToInt(double value);
// The next whole number above or below, or the value itself; what is not finite counts as 0.
int CeilToInt(double value);
int FloorToInt(double value);
float Clamp01(float value);
// Mixes a and b; t is held between 0 and 1.
float Lerp(float a, float b, float t);
Vec3 Lerp(const Vec3& a, const Vec3& b, float t);
Color Lerp(const Color& a, const Color& b, float t);
// Goes towards the target by at most `step` and stops exactly on it.
float MoveTowards(float from, float target, float step);
Vec3 MoveTowards(const Vec3& from, const Vec3& target, float step);
// Vectors too short to have a direction become zero.
Vec3 Normalized(const Vec3& v);
// Follows a target like a damped spring; with a time of 0 it jumps there.
float SmoothDamp(float from, float target, float& velocity, float time, float elapsed);
// Turns by degrees about z, then x, then y, as the scenes are authored.
Quat FromEuler(const Vec3& degrees);
// The same three angles back, each from 0 up to 360.
Vec3 ToEuler(const Quat& rotation);

}  // namespace skip
