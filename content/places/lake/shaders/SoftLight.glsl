// The sprite glowSoft, worked out: for a light that covers much of the picture this takes a
// third of the time that reading it would.
#pragma flat
#pragma fragment
void main() {
  vec2 away = extra * 2.0 - 1.0;
  float near = max(1.0 - dot(away, away), 0.0);
  near *= near;
  ink = vec4(tint.rgb * (near * (0.37 + 0.25 * near * near)), 0.0);
}
