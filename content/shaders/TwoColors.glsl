// One colour on top, another below, and a soft passage between them.
#pragma flat
uniform vec4 topColor;
uniform vec4 bottomColor;
#pragma fragment
void main() {
  vec4 paint = mix(topColor, bottomColor, smoothstep(0.0, 1.0, uv.y));
  ink = vec4(paint.rgb * paint.a, paint.a) * Picture();
}
