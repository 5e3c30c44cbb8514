// A flat picture that stands in the scene: a boat, a bird, a sign. It may run
// over its surface by `offset`. Below the ground nothing of it is seen; what floats
// has its image there, which is black in its mesh (lake/Afloat).
#pragma mesh
uniform sampler2D mainTexture;
uniform highp vec4 offset;
instance vec4 color;
#pragma vertex
#include "lake/parts/Upright"
void main() {
  Pass();
  StandUpright();
  // The image of what flies high is lost.
  shade.a *= clamp(1.0 - (1.0 - shade.r) * place.y * 0.07, 0.0, 1.0);
}
#pragma fragment
void main() {
  // Waves bend the image, in longer curves the nearer they are to the viewer.
  highp float height = max(place.y, 0.0);
  highp float wave = fract(sqrt(height) * 2.0 - time * 0.4 + place.x * 0.16) - 0.5;
  wave *= (1.0 - shade.r) * min(height, 0.3) * (0.5 - abs(wave));  // nearly a sine
  vec4 paint = texture(mainTexture, uv + offset.xy + vec2(wave, 0.0));
  vec3 seen = mix(paint.rgb * color.rgb, fogColor.rgb * paint.a, fogged * 0.85);
  float above = clamp(place.y * 12.0 + 0.5, 0.0, 1.0);
  ink = vec4(seen, paint.a) * (color.a * shade.a * above);
}
