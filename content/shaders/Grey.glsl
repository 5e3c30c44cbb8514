// A picture that has lost its colours: songs and things still out of reach.
#pragma flat
#pragma fragment
void main() {
  // Only the alpha of the image's colour counts: the rest of it marks that it is grey.
  vec4 picture = PictureAt(uv) * tint.a;
  ink = vec4(vec3(dot(picture.rgb, vec3(0.3, 0.59, 0.11))), picture.a);
}
