// A flat picture that stands in the scene: a boat, a bird, a sign. It may run
// over its surface by `offset`.
#pragma mesh
uniform sampler2D mainTexture;
uniform vec4 offset;
instance vec4 color;
#pragma fragment
void main() {
  vec4 paint = texture(mainTexture, uv + offset.xy);
  vec3 seen = mix(paint.rgb * color.rgb, fogColor.rgb * paint.a, fogged * 0.85);
  ink = vec4(seen, paint.a) * color.a;
}
