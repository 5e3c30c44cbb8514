// The pebble in the ice below it.
#pragma mesh
uniform sampler2D mirror;
#pragma fragment
void main() {
  vec2 edge = 1.0 - abs(uv * 2.0 - 1.0);
  ink = texture(mirror, uv) * (0.38 * clamp(min(edge.x, edge.y) * 4.0, 0.0, 1.0));
}
