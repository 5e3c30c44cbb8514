// A flat picture that stands in the scene: a boat, a bird, a sign. It may run
// over its surface by `offset`.
#pragma mesh
uniform sampler2D mainTexture;
uniform highp vec4 offset;
uniform float wet;  // 1: nothing of it is seen below the water
instance vec4 color;
#pragma vertex
#include "lake/parts/Upright"
void main() {
  Pass();
  StandUpright();
}
#pragma fragment
void main() {
  vec4 paint = texture(mainTexture, uv + offset.xy);
  vec3 seen = mix(paint.rgb * color.rgb, fogColor.rgb * paint.a, fogged * 0.85);
  float above = clamp(place.y * 5.0 + 2.5, 0.0, 1.0);
  ink = vec4(seen, paint.a) * color.a * mix(1.0, above, wet);
}
