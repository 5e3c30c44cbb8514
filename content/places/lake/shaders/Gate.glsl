// A gate of light across the road: it rises from the water and fades upwards.
#pragma mesh
uniform vec4 light;
instance vec4 color;     // alpha: it goes away once the pebble is through
instance float flash;
#pragma fragment
void main() {
  float up = uv.y;  // 1 at the water
  float aside = abs(uv.x * 2.0 - 1.0);
  float rays = 0.75 + 0.25 * sin(place.x * 5.0 + sin(place.x * 1.7 + time) * 2.0 + time * 1.5);
  float veil = up * up * rays * (1.0 - aside * aside * aside);
  float foot = clamp((up - 0.93) * 14.0, 0.0, 1.0);
  ink = vec4(light.rgb * ((veil * 0.55 + foot) * (1.0 + flash) * color.a * (1.0 - fogged)), 0.0);
}
