// A pane of glass: the scene behind it, soft and a little richer in colour,
// under the faint white of the panel's own picture.
#pragma flat
#pragma fragment
void main() {
  vec4 panel = PictureAt(uv);
  float inside = min(panel.a * 13.0, 1.0);  // the faintest white of a panel is whole glass
  vec3 seen = Behind();
  // Light letters stand on it, also before the bright sky at the horizon.
  float bright = dot(seen, vec3(0.3, 0.6, 0.1));
  seen += (seen - bright) * 0.3;
  seen = mix(seen, vec3(0.45, 0.3, 0.7), clamp(1.1 * bright - 0.4, 0.0, 0.5));
  seen *= min(0.22 + 0.28 / max(dot(seen, vec3(0.3, 0.6, 0.1)), 0.1), 1.0);
  ink = vec4((seen * (inside - panel.a) + panel.rgb) * tint.rgb, inside * tint.a);
}
