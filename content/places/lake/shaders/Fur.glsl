// Fur and felt in the mesh's own colours, under the evening sky. The less opaque a
// colour, the wetter it shines. What lies under water fades into it. Its meshes are
// fine enough to be lit at their corners.
#pragma mesh
uniform sampler2D evening;
varying mediump vec4 lit;
#pragma vertex
void main() {
  Pass();
  vec3 way = normalize(eye - place);
  float edge = 1.0 - clamp(dot(normal, way), 0.0, 1.0);
  float light = 0.5 + 0.5 * dot(normal, normalize(vec3(-0.45, 0.85, -0.3)));
  vec3 sky = textureLod(evening, vec2(0.5 + normal.x * 0.3, 0.69 - 0.25 * normal.y), 0.0).rgb;
  vec3 color = shade.rgb * (0.3 + 0.8 * light) + sky * (edge * edge * 0.6);
  float shine = pow(clamp(dot(normal, normalize(way + vec3(-0.5, 0.9, 0.2))), 0.0, 1.0), 32.0);
  color += vec3(0.9) * (shine * (1.0 - shade.a));
  lit = vec4(color, 1.0) * smoothstep(-0.34, 0.06, place.y);
  gl_Position = Project(position);
}
#pragma fragment
void main() { ink = lit; }
