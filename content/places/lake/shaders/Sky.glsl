// The evening behind everything; it goes wherever the camera goes.
#pragma mesh
uniform sampler2D evening;
varying highp vec3 at;  // on the wall of the evening, see parts/Wall.glsl
#pragma vertex
#include "lake/parts/Wall"
void main() {
  vec3 wall = vec3(position.xy, 1.0);
  at = vec3(Inside(wall.x / ends, 1.0) * ends * bend / (2.0 * sight), wall.y, abs(wall.y) + bend);
  gl_Position = viewProjection * vec4(eye + wall * 150.0, 1.0);
  gl_Position.z = gl_Position.w * 0.99999;
}
#pragma fragment
precision highp float;
void main() {
  vec2 place = at.xy / at.z;
  float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  ink = vec4(texture(evening, vec2(place.x + 0.5, 1.0 - abs(place.y))).rgb + (grain - 0.5) * 0.008, 1.0);
}
