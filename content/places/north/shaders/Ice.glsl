// Clear ice: the northern lights mirrored in its surface, cracks that go down
// into the dark, and snow that the wind has left on the shores.
#pragma mesh
uniform sampler2D evening;
uniform sampler2D ice;   // see tools/lake/Ice.cpp
uniform vec4 deep;
uniform vec4 crack;
uniform vec4 snow;
uniform vec4 cold;       // snow in the shade
uniform float flare;     // the cracks light up
varying highp vec3 at;   // on the wall of the sky, see lake/parts/Wall
varying highp vec2 wave;
varying highp vec2 into; // where the view goes on below the surface
#pragma vertex
#include "lake/parts/Wall"
void main() {
  vec3 place = vec3(eye.x, 0.0, eye.z) + position * vec3(3000.0, 0.0, 3000.0);
  vec3 way = place - eye;
  at = Mirrored(way);
  wave = place.xz;
  into = way.xz / -way.y;
  gl_Position = viewProjection * vec4(place, 1.0);
}
#pragma fragment
precision highp float;
#include "lake/parts/Wall"
void main() {
  highp vec2 place = at.xy / at.z;
  float steep = place.y;
  vec4 top = texture(ice, wave * 0.021);
  vec4 below = texture(ice, (wave + into * 1.1) * 0.021);
  float bump = top.z - 0.5;
  float up = steep * (1.0 - 0.35 * steep) + bump * 0.1 * steep;
  vec3 mirror = texture(evening, vec2(MirroredAside(place) + bump * 0.03, 1.0 - abs(up))).rgb;
  float face = 1.0 - steep;
  vec3 color = deep.rgb * (0.55 + 0.9 * top.z);
  color += crack.rgb * (below.x * (0.3 + flare) + below.y * 0.08);
  color = mix(color, mirror, 0.25 + 0.62 * face * face);
  color += crack.rgb * ((top.x * (0.62 + flare) + top.y * 0.22) * (0.4 + 0.6 * face));
  // Snow that the wind has left, and the shores.
  float shore = smoothstep(9.0, 12.5, abs(wave.x) + bump * 9.0);
  float drift = max(shore, top.w * clamp(abs(wave.x) * 0.07 - 0.35, 0.0, 0.8));
  float fall = 0.7 + 0.5 * (top.z - below.z) + 0.25 * top.z;
  vec3 bright = mix(cold.rgb, snow.rgb, clamp(fall * 1.5 - 0.62, 0.0, 1.0));
  color = mix(color, bright * (0.5 + 0.32 * face) + mirror * 0.3, drift);
  color = mix(color, mirror, exp(-steep * 16.0) * 0.9);  // the end is lost in the air
  ink = vec4(color, 1.0);
}
