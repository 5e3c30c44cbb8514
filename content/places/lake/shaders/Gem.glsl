// A cut gem that turns: each face takes the light for itself.
#pragma mesh
uniform vec4 color;
uniform vec4 shine;
#pragma fragment
void main() {
  vec3 way = normalize(eye - place);
  vec3 side = normalize(cross(dFdx(place), dFdy(place)));
  if (dot(side, way) < 0.0) side = -side;
  float lit = 0.35 + 0.65 * clamp(dot(side, normalize(vec3(-0.4, 0.8, -0.5))), 0.0, 1.0);
  float glint = clamp(dot(side, normalize(way + vec3(-0.3, 0.8, -0.2))), 0.0, 1.0);
  glint *= glint; glint *= glint; glint *= glint;
  ink = vec4(color.rgb * (lit + 0.25) + shine.rgb * glint * 0.8, 1.0) * (1.0 - fogged);
}
