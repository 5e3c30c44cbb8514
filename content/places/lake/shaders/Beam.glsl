// Light that lies on a long stone: full in its middle, gone at its sides.
#pragma mesh
uniform float tip;  // 1: it fades towards its far end
instance vec4 color;
#pragma fragment
void main() {
  float aside = uv.x * 2.0 - 1.0;
  float full = (1.0 - aside * aside) * (1.0 - tip * (1.0 - uv.y));
  ink = vec4(color.rgb * (color.a * full * full * 0.75), 0.0);
}
