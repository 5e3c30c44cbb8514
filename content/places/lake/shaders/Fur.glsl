// Fur and felt in the mesh's own colours, under the evening sky. The less opaque a
// colour, the wetter it shines. What lies under water fades into it.
#pragma mesh
uniform sampler2D evening;
#pragma fragment
void main() {
  vec3 way = normalize(eye - place);
  vec3 side = normalize(normal);
  float edge = 1.0 - clamp(dot(side, way), 0.0, 1.0);
  float lit = 0.5 + 0.5 * dot(side, normalize(vec3(-0.45, 0.85, -0.3)));
  vec3 sky = texture(evening, vec2(0.5 + side.x * 0.3, 0.69 - 0.25 * side.y)).rgb;
  vec3 color = shade.rgb * (0.3 + 0.8 * lit) + sky * (edge * edge * 0.6);
  float shine = clamp(dot(side, normalize(way + vec3(-0.5, 0.9, 0.2))), 0.0, 1.0);
  shine *= shine; shine *= shine; shine *= shine; shine *= shine; shine *= shine;
  color += vec3(0.9) * (shine * (1.0 - shade.a));
  ink = vec4(color, 1.0) * smoothstep(-0.34, 0.06, place.y);
}
