// A picture of the player's own stands on the horizon, as wide as a phone sees it;
// beyond its edges it goes on mirrored.
#pragma flat
#pragma fragment
precision highp float;
#include "lake/parts/Wall"
void main() {
  vec2 wall = OnWall(extra);
  vec2 at = abs(mod(vec2(wall.x / 1.2 + 0.5, 1.0 - wall.y / 0.3) + 1.0, 2.0) - 1.0);
  ink = PictureAt(at) * tint * smoothstep(0.0, 0.012, wall.y);
}
