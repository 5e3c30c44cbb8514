// A strip of northern light: bright along its lower edge, gone at its crown and sides.
#pragma flat
uniform vec4 color;  // alpha: 0.17 is all of it
#pragma fragment
void main() {
  float aside = uv.x * 2.0 - 1.0;
  float up = 1.0 - uv.y;
  float full = (1.0 - aside * aside) * min(up * 7.0, 1.0) * (1.0 - up) * (1.0 - 0.4 * up);
  ink = vec4(tint.rgb * (full * color.a / 0.17), 0.0);
}
