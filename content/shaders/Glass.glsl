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
  // Violet would turn the sun's gold to grey.
  float sun = smoothstep(0.6, 0.75, bright) * smoothstep(0.28, 0.42, seen.r - seen.b);
  vec3 dusk = mix(vec3(0.45, 0.3, 0.7), vec3(1.0, 0.5, 0.45), sun);
  seen = mix(seen, dusk, clamp(1.1 * bright - 0.4, 0.0, 0.5 + 0.3 * sun));
  float light = max(dot(seen, vec3(0.3, 0.6, 0.1)), 0.1);
  seen *= min(0.22 + (0.28 + 0.1 * sun) / light, 1.0);
  ink = vec4((seen * (inside - panel.a) + panel.rgb) * tint.rgb, inside * tint.a);
}
