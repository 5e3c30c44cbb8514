// A stone of the road: polished slate that mirrors the sky, a glowing rim in the
// colour of its kind, its light on the water around, and the thin ring within
// which a landing is perfect. The mesh says what is where: red is light, green is
// stone, blue is where the ring may be.
#pragma mesh
uniform sampler2D evening;
uniform vec4 slate;
uniform vec4 light;     // of the rim, by kind
uniform vec4 wide;
uniform vec4 gem;
uniform vec4 trap;
uniform vec4 hold;
instance float kind;    // 0 to 4, in their order
instance float alpha;   // it fades away after a landing
instance float flash;   // and lights up before
varying vec4 rim;
varying highp vec3 at;  // what it mirrors, on the wall of the evening, see Evening.glsl
varying highp vec3 way; // from its middle, and how deep it has gone down
#pragma vertex
const float water = -0.42;
void main() {
  Pass();
  vec3 shown = place;
  // What goes down stays as light on the surface.
  shown.y = max(shown.y, water);
  way = vec3(place.xz - vec2(worldX.w, worldZ.w), (shown.y - place.y) * 2.5);
  vec3 seen = place - eye;
  at = vec3(seen.x * 0.35 / 1.8, -seen.y, seen.z * 0.35 - seen.y);
  rim = kind < 0.5 ? light : kind < 1.5 ? wide : kind < 2.5 ? gem : kind < 3.5 ? trap : hold;
  rim.rgb *= 1.0 + flash;
  rim.a = alpha * (1.0 - fogged);
  gl_Position = viewProjection * vec4(shown, 1.0);
}
#pragma fragment
void main() {
  // The far edge is softened over one pixel.
  float facing = dot(normal, normalize(eye - place));
  float edge = mix(1.0, clamp(facing / max(fwidth(facing), 0.001), 0.0, 1.0), clamp(normal.z * 6.0 - way.z * 8.0, 0.0, 1.0));
  float stone = shade.g * max(1.0 - way.z, 0.0);
  float far = length(way.xy), soft = max(fwidth(far) * 1.2, 0.06);
  float mark = clamp(1.0 - abs(far - 0.95) / soft, 0.0, 1.0) * (0.028 / soft) * shade.b * shade.g;
  vec3 mirror = texture(evening, vec2(at.x / at.z + 0.5 + normal.x * 0.1, 1.0 - at.y / at.z + normal.z * 0.15)).rgb;
  vec3 color = (slate.rgb + mirror * 0.34) * ((0.4 + 0.6 * normal.y) * stone);
  color += rim.rgb * (shade.r + mark + flash * 0.25 * stone);
  ink = vec4(color, stone) * (rim.a * edge);
}
