// A picture that has lost its colours: songs and things still out of reach.
#pragma flat
uniform float amount;  // 0: as it is, 1: only greys
#pragma fragment
void main() {
  // Only the alpha of the image's colour counts: the rest of it marks that it is grey.
  vec4 picture = PictureAt(uv) * tint.a;
  float grey = dot(picture.rgb, vec3(0.3, 0.59, 0.11));
  ink = vec4(mix(picture.rgb, vec3(grey), amount), picture.a);
}
