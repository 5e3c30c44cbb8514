// A stone of the road: dark slate that mirrors a little sky, a glowing rim, its
// light on the water around, and the thin ring within which a landing is
// perfect. The mesh says where what is: red is light, green is stone.
#pragma mesh
uniform sampler2D evening;
uniform vec4 light;     // of the rim
uniform vec4 slate;
instance float alpha;   // it fades away after a landing
varying highp vec3 way; // from the middle, and how deep it has gone down
#pragma vertex
const float water = -0.42;
void main() {
  Pass();
  vec3 at = place;
  way = vec3(place.xz - vec2(worldX.w, worldZ.w), 0.0);
  // What goes down stays as light on the surface.
  at.y = max(at.y, water);
  way.z = (at.y - place.y) * 2.5;
  gl_Position = viewProjection * vec4(at, 1.0);
}
#pragma fragment
void main() {
  float seen = alpha * (1.0 - fogged);
  float stone = shade.g * max(1.0 - way.z, 0.0);
  float ring = abs(length(way.xy) - 0.95);
  float mark = clamp(1.0 - ring * 14.0, 0.0, 1.0) * 0.45 * stone * clamp(normal.y * 4.0 - 3.0, 0.0, 1.0);
  vec3 mirror = texture(evening, vec2(0.5 + normal.x * 0.1, 0.25 + normal.y * 0.2)).rgb;
  vec3 color = (slate.rgb + mirror * 0.22) * (0.45 + 0.55 * normal.y) * stone;
  color += light.rgb * (shade.r + mark);
  ink = vec4(color, stone) * seen;
}
