// Streaks of light that run over the water beside the road, towards the viewer.
#pragma mesh
uniform highp vec4 offset;  // how far they have come
instance vec4 color;
#pragma fragment
precision highp float;
void main() {
  float lane = floor(uv.x * 5.0);
  float luck = fract(sin(lane * 91.7 + 3.1) * 437.5);
  float aside = fract(uv.x * 5.0) * 2.0 - 1.0;
  float along = fract(uv.y * 1.5 + 0.5 * offset.y * (0.7 + 0.6 * luck) + luck * 7.0);
  float light = clamp(along * 30.0, 0.0, 1.0) * clamp(1.0 - along * 5.0, 0.0, 1.0);
  float far = clamp(4.0 - uv.y * 4.0, 0.0, 1.0);
  ink = vec4(color.rgb * (color.a * light * far * clamp(1.0 - aside * aside * 12.0, 0.0, 1.0)), 0.0);
}
