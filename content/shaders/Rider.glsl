// An animal on a pebble: soft plain colours, its face painted on its front, and
// the evening on its edge.
#pragma mesh
uniform sampler2D mainTexture;  // a square of one unit around the face
uniform float faced;            // 1: it has one
varying highp vec3 front;       // the place in the face, and how much this is its front
#pragma vertex
void main() {
  Pass();
  front = vec3(0.5 + position.x, 0.9 - position.y, -vertexNormal.z);
  gl_Position = Project(position);
}
#pragma fragment
void main() {
  vec3 way = normalize(eye - place);
  vec3 side = normalize(normal);
  float facing = dot(side, way);
  vec4 face = texture(mainTexture, front.xy) * (faced * smoothstep(0.02, 0.2, front.z));
  vec3 paint = shade.rgb * (1.0 - face.a) + face.rgb;
  float lit = 0.5 + 0.5 * side.y;
  vec3 color = paint * mix(vec3(0.52, 0.5, 0.74), vec3(1.12, 1.08, 1.0), lit);
  float edge = 1.0 - clamp(facing, 0.0, 1.0);
  color += vec3(1.0, 0.66, 0.52) * (edge * edge * edge * 0.4);
  // One pixel of soft outline.
  float cover = clamp(facing / max(fwidth(facing) * 1.5, 0.02), 0.0, 1.0);
  ink = vec4(color, 1.0) * (cover * lightColor.a);
}
