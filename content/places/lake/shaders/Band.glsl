// A band of light: soft at its sides, fading in along its way, or in dashes that run.
#pragma mesh
uniform vec4 color;
uniform highp vec4 offset;  // y: how far the dashes have come
uniform float repeats;      // how many dashes; 0: it is whole
#pragma fragment
void main() {
  highp vec2 at = repeats > 0.5 ? uv.yx : uv;  // across, along
  float aside = at.x * 2.0 - 1.0;
  float dash = fract(at.y * repeats - offset.y);
  float along = repeats > 0.5 ? clamp(2.4 - abs(dash - 0.5) * 6.0, 0.0, 1.0) : at.y * at.y;
  ink = vec4(color.rgb * (color.a * along * (1.0 - aside * aside) * (1.0 - fogged)), 0.0);
}
