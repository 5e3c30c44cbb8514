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
  // Five facets lie around each piece. Where two of them meet, the edge is ground.
  highp float facet = uv.x * 5.0, wide = fwidth(facet);
  float ground = clamp((0.025 - abs(facet - roundEven(facet))) / wide + 0.5, 0.0, 1.0);
  ground *= min(0.1 / wide, 1.0);
  float light = clamp(0.5 + 0.4 * side.y + 0.4 * side.x, 0.0, 1.0);
  shine = max(shine, ground * 0.8);
  vec3 tone = color.rgb * shade.rgb * (0.68 + 0.52 * light);
  tone = mix(tone, vec3(1.0, 0.97, 0.9), 0.35 * edge * light + 0.7 * shine);
  float seen = clamp(place.y * 0.7, 0.0, 1.0) * (1.0 - fogged);
  // Light covers what is behind, too: where petals lie over each other it would burn out.
  float cover = 0.26 + 0.45 * edge * edge + 0.3 * shine;
  ink = vec4(tone, 1.0) * (cover * seen);
}
