// The light of a curtain on the air and the snow around it: round, and soft at its edge.
#pragma flat
#pragma fragment
void main() {
  vec2 away = uv * 2.0 - 1.0;
  float near = max(1.0 - dot(away, away), 0.0);
  ink = vec4(tint.rgb * (tint.a * near * near), 0.0);
}
