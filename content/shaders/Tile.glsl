// A stone of the road. It fades out after a landing, and lights up while `restore` is above 0.
#pragma mesh
uniform sampler2D mainTexture;  // as seen from above
instance vec4 color;
instance float restore;
#pragma fragment
void main() {
  vec4 paint = texture(mainTexture, uv) * shade;
  float light = 0.55 + 0.45 * normal.y;
  vec3 seen = InFog(paint.rgb * color.rgb * (light + restore));
  ink = vec4(seen, 1.0) * (paint.a * color.a);
}
