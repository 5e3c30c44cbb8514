// The lake: the evening mirrored in moving waves, deep water below it, and
// glints of the last light.
#pragma mesh
uniform sampler2D evening;
uniform sampler2D waves;  // see tools/lake/Waves.cpp
uniform vec4 deep;
uniform vec4 glint;       // alpha: how many there are
uniform vec4 path;        // of the sun over the water: aside, width, light
uniform float calm;       // 1: no waves at all
varying highp vec3 at;    // on the wall of the evening, see parts/Wall.glsl
varying highp vec2 wave;
#pragma vertex
#include "lake/parts/Wall"
#include "lake/parts/Ground"
#pragma fragment
precision highp float;
#include "lake/parts/Wall"
void main() {
  highp vec2 place = at.xy / at.z;
  float steep = place.y;  // 0 at the horizon, towards 1 below the viewer
  vec4 first = texture(waves, wave * vec2(0.026, 0.043) + vec2(0.004, 0.012) * time);
  vec4 second = texture(waves, wave * vec2(0.083, 0.21) + vec2(-0.011, 0.017) * time);
  vec2 slope = (first.xy + second.xy - 1.0) * (1.0 - calm);
  // Near the viewer it shows lower sky than a mirror would: more of the evening's colour.
  float up = steep * (1.0 - 0.3 * steep) + slope.y * (min(steep * 2.5, 0.12) + 0.28 * steep);
  vec2 seen = vec2(MirroredAside(place) + slope.x * 0.1, 1.0 - abs(up));
  vec3 mirror = texture(evening, seen).rgb;
  // Waves that lean towards the viewer show the deep, the others the sky.
  float face = min(1.0 - steep - slope.y * 0.5, 1.0);
  float shine = 0.154 + 0.806 * face * face;
  // Below the viewer the lake is calm and dark; only the glints go on.
  float near = max(steep * 2.0 - 0.9, 0.0);
  shine *= 1.0 - 0.8 * near;
  float spark = first.z * first.z * clamp(second.w * 2.0 - 0.7, 0.0, 1.0) * (0.25 + 0.5 * face);
  float ember = second.z * clamp(first.w * 2.0 - 0.45, 0.0, 1.0) * near;
  // The sun's path. Far away every wave catches it, near the viewer only steep ones.
  float beside = abs(place.x * 1.8 - path.x * (1.0 - steep));
  float lit = clamp(((path.y + 0.3 * steep) * (1.0 - steep) - beside) * 10.0, 0.0, path.z) *
              min(steep * 9.0, 1.0) * clamp(0.45 + slope.y * 6.0 - steep * 1.1, 0.0, 1.0 - 0.7 * near);
  vec3 water = mix(deep.rgb * (1.0 - 0.45 * near), mirror, shine);
  ink = vec4(water + glint.rgb * (glint.a * (spark + lit) + glint.rgb * (glint.a * ember)), 1.0);
}
