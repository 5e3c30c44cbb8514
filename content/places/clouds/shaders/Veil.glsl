// A thin veil that streams over the clouds while the song plays.
#pragma mesh
uniform sampler2D heaps;
uniform highp vec4 offset;
uniform vec4 color;  // the light in it; alpha: how much of it
#pragma fragment
void main() {
  vec4 soft = texture(heaps, place.xz * vec2(0.022, 0.008) + vec2(0.0, -offset.y * 0.35));
  vec2 edge = 1.0 - abs(uv * 2.0 - 1.0);
  float thick = clamp(soft.x * 2.4 - 1.1, 0.0, 1.0) * clamp(min(edge.x, edge.y) * 3.0, 0.0, 1.0);
  ink = vec4(mix(fogColor.rgb, color.rgb, color.a), 1.0) * (thick * 0.4);
}
