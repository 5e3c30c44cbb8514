// A stone of the road: polished slate that mirrors the sky, a glowing rim in the
// colour of its kind, and its light on the water around. The mesh says what is
// where: red is light, green is stone. Nearly all is worked out per corner:
// stones and their light cover a good part of the picture.
#pragma mesh
uniform sampler2D evening;
uniform vec4 slate;
uniform vec4 dye;        // of another look
uniform float dyed;      // how much of it covers the slate
uniform vec4 light;      // of the rim, by kind
uniform vec4 wide;
uniform vec4 gem;
uniform vec4 trap;
uniform vec4 hold;
instance float kind;     // 0 to 4, in their order
instance vec4 color;     // alpha: it fades away after a landing
instance float flash;    // and lights up before
varying vec4 rim;        // light, and how much stone covers what is behind
varying vec3 body;       // slate and the sky mirrored in it
varying vec2 edge;       // how squarely the surface faces the eye; sinks
#pragma vertex
#include "lake/parts/Row"
#include "lake/parts/Wall"
const float water = -0.42;
void main() {
  Pass();
  // What goes down stays as light on the surface.
  vec3 shown = vec3(place.x, max(place.y, water), place.z);
  float sunk = clamp((shown.y - place.y) * 2.5, 0.0, 1.0);
  vec3 seen = place - eye;
  vec3 paint = kind < 0.5 ? light.rgb : kind < 1.5 ? wide.rgb : kind < 2.5 ? gem.rgb : kind < 3.5 ? trap.rgb : hold.rgb;
  float strength = color.a * (1.0 - fogged);
  gl_Position = viewProjection * vec4(shown, 1.0);
  float row = Row(gl_Position.w, eye.y - shown.y);
  if (shade.g < 0.5 && position.y > 0.0) {  // the ring in the middle
    vec2 way = uv * 2.0 - 1.0;
    gl_Position += viewProjection[2] * (dot(way, way) < 1.0 ? way.y * row : -way.y * row);
    strength *= 0.08 / (0.08 + row);
  }
  // A stone that does not lie on the water throws no light on it.
  float level = worldY.y * inversesqrt(worldX.y * worldX.y + worldY.y * worldY.y + worldZ.y * worldZ.y);
  if (shade.g < 0.5) strength *= clamp(level * 5.0 - 4.0, 0.0, 1.0);
  float stone = shade.g * (1.0 - 0.65 * sunk) * strength;
  float lit = (0.4 + 0.6 * abs(normal.y)) * stone;
  // The pieces of a long stone are one: none of them lights up alone.
  float lights = kind < 3.5 ? flash : 0.0;
  float shine = (1.0 + lights) * shade.r * strength;
  if (kind < 3.5) shine *= 1.0 - clamp(place.z - worldZ.w, 0.0, 1.0) * row / (0.2 + row);  // the far rim
  float under = clamp(-normal.y, 0.0, 1.0) * 0.3;  // what is seen from below glows
  // Light on the ground covers it, too: over bright clouds it would only be white.
  rim = vec4(paint * (shine + (lights * 0.25 + under) * stone), max(stone, min(shine * 0.7, 1.0)));
  // The far edge is softened; the near one lies in its own light.
  float facing = -dot(normal, seen) * inversesqrt(dot(seen, seen)) * 9.0;
  edge = vec2(mix(1.0, facing, clamp(normal.z * 6.0 - sunk * 20.0, 0.0, 1.0)), clamp(-8.0 * worldY.w, 0.0, 0.9));
  vec3 mirrored = Mirrored(seen);
  vec2 sky = mirrored.xy / max(mirrored.z, 0.01);
  sky += vec2(normal.x * 0.1 + 0.5, -normal.z * 0.15);
  body = lit * (mix(slate.rgb, dye.rgb, dyed) + 0.34 * textureLod(evening, vec2(sky.x, 1.0 - sky.y), 0.0).rgb);
}
#pragma fragment
void main() {
  float seen = clamp(edge.x, 0.0, 1.0);
  // Beyond the far edge a stone that sinks is gone, its light is not.
  ink = vec4(body * seen + rim.rgb * max(seen, edge.y), rim.a * seen);
}
