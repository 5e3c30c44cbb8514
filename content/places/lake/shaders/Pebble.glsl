// The pebble: its skin lies on it as on its icon, from the front and, mirrored,
// from behind; the evening shines on its edge.
#pragma mesh
uniform sampler2D skin;
uniform sampler2D evening;
uniform float glow;     // how much of its colour is its own light
uniform float facets;   // 1: cut like ice
varying highp vec3 local;
#pragma vertex
void main() {
  Pass();
  local = vertexNormal;
  gl_Position = Project(position);
}
#pragma fragment
void main() {
  vec3 way = normalize(eye - place);
  vec3 smoothly = normalize(normal);
  vec3 side = facets > 0.5 ? normalize(cross(dFdx(place), dFdy(place))) : smoothly;
  if (dot(side, way) < 0.0) side = -side;
  vec3 on = normalize(local);
  vec3 paint = texture(skin, vec2(0.5, 0.5) + on.xy * vec2(1.0, -1.0) * (0.345 - 0.025 * facets) * (1.0 - 0.3 * abs(on.z))).rgb;

  float facing = clamp(dot(smoothly, way), 0.0, 1.0);
  float edge = 1.0 - facing;
  float lit = 0.5 + 0.5 * side.y;
  vec3 sky = texture(evening, vec2(0.5 + side.x * 0.3, 0.94 - 0.5 * lit)).rgb;
  vec3 color = paint * mix(0.42 + 0.68 * lit, 1.08, glow);
  color += sky * (edge * edge * (0.55 + 0.5 * edge));
  float shine = clamp(dot(side, normalize(way + vec3(-0.5, 0.9, -0.2))), 0.0, 1.0);
  shine *= shine; shine *= shine; shine *= shine; shine *= shine; shine *= shine; shine *= shine;
  color += vec3(0.6) * shine;
  // A soft outline.
  float cover = clamp(facing * 4.5, 0.0, 1.0);
  ink = vec4(color, 1.0) * (cover * lightColor.a);
}
