// The beam of a lighthouse: narrow and bright at its lamp, wide and lost in the air far out.
#pragma mesh
uniform vec4 color;
#pragma fragment
void main() {
  float wide = 0.12 + 0.88 * uv.x;
  float aside = clamp(1.0 - abs(uv.y * 2.0 - 1.0) / wide, 0.0, 1.0);
  ink = vec4(color.rgb * (color.a * aside * aside * (1.0 - uv.x) * (1.0 - uv.x)), 0.0);
}
