// The canal: dark water in which every light above draws a long streak towards
// the viewer.
#pragma mesh
uniform sampler2D evening;
uniform sampler2D waves;
uniform vec4 deep;
uniform vec4 glint;
varying highp vec3 at;    // on the wall of the sky, see lake/parts/Wall
varying highp vec2 wave;
#pragma vertex
#include "lake/parts/Wall"
#include "lake/parts/Ground"
#pragma fragment
precision highp float;
void main() {
  highp vec2 place = at.xy / at.z;
  float steep = place.y;
  vec4 first = texture(waves, wave * vec2(0.03, 0.05) + vec2(0.004, 0.012) * time);
  vec4 second = texture(waves, wave * vec2(0.09, 0.23) + vec2(-0.011, 0.017) * time);
  vec2 slope = first.xy + second.xy - 1.0;
  float up = steep * 0.62 + slope.y * (min(steep * 2.5, 0.12) + 0.22 * steep);
  vec3 mirror = texture(evening, vec2(place.x + 0.5 + slope.x * 0.06, 1.0 - abs(up))).rgb;
  float face = clamp(1.0 - steep - slope.y * 0.6, 0.0, 1.0);
  float near = clamp(steep * 2.0 - 0.9, 0.0, 1.0);
  float shine = (0.12 + 0.9 * face * face) * (1.0 - 0.75 * near);
  float spark = first.z * first.z * clamp(second.w * 2.0 - 0.7, 0.0, 1.0) * (0.25 + 0.5 * face);
  float ember = second.z * clamp(first.w * 2.0 - 0.45, 0.0, 1.0) * near;
  // The moon's path.
  float beside = abs(place.x + 0.057 + slope.x * 0.03);
  float path = clamp(1.0 - beside * 16.0, 0.0, 1.0) * clamp(slope.y * 3.0 + 0.5, 0.0, 1.0);
  vec3 water = mix(deep.rgb * (1.0 - 0.45 * near), mirror, shine * 0.96);
  ink = vec4(water + glint.rgb * (spark + glint.rgb * ember + path * path * 0.5 * (1.0 - steep)), 1.0);
}
