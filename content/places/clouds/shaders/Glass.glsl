// Cut glass: each facet has its own shade, and shines where the light grazes it. Below the
// clouds it cannot be seen.
#pragma mesh
instance vec4 color;
#pragma fragment
void main() {
  vec3 way = normalize(eye - place);
  vec3 side = normalize(cross(dFdx(place), dFdy(place)));
  if (dot(side, way) < 0.0) side = -side;
  float edge = 1.0 - clamp(dot(side, way), 0.0, 1.0);
  float shine = clamp(dot(side, normalize(way + vec3(0.4, 0.7, -0.3))), 0.0, 1.0);
  shine *= shine; shine *= shine; shine *= shine; shine *= shine;
  vec3 shade = mix(color.rgb, vec3(1.0, 0.97, 0.9), 0.35 * edge + 0.25 * side.y);
  float seen = clamp(place.y * 0.7, 0.0, 1.0) * (1.0 - fogged);
  float cover = 0.26 + 0.5 * edge * edge;
  ink = vec4(shade * cover + vec3(0.5, 0.46, 0.42) * shine, cover) * seen;
}
