// A pine under snow. The red of its colour says which of the four it is, the
// green how bright it stands.
#pragma mesh
uniform sampler2D trees;  // see tools/lake/Pines.cpp
uniform vec4 dark;
uniform vec4 snow;
uniform vec4 aurora;      // what shines past it from behind
instance vec4 color;
#pragma vertex
#include "lake/parts/Upright"
void main() {
  Pass();
  // Its card narrows as the tree does: clear corners would cost as much as boughs.
  float narrow = position.x * (1.08 - 0.97 * position.y);
  place = ToWorld(vec3(narrow, position.yz));
  uv.x = 0.5 + narrow;
  StandUpright();
}
#pragma fragment
void main() {
  vec4 tree = texture(trees, vec2((clamp(uv.x, 0.01, 0.99) + floor(color.r * 3.99)) * 0.25, uv.y));
  vec3 paint = mix(dark.rgb, snow.rgb * color.g, tree.y * 0.85);
  paint += aurora.rgb * (tree.z * 0.35 * (1.0 - uv.y));
  ink = vec4(mix(paint, fogColor.rgb, fogged * 0.85), 1.0) * (tree.x * step(0.01, uv.y));
}
