// Stars above the glow of the evening. Each twinkles at its own pace.
#pragma mesh
uniform vec4 color;
uniform float songTime;  // seconds: more come as the sun sinks
varying float bright;
#pragma vertex
void main() {
  Pass();
  vec3 wall = vec3(position.xy, 1.0);
  float night = min(songTime, 150.0);  // as far as the sun goes
  float twinkle = 0.6 + 0.4 * sin(time * (0.6 + vertexColor.r * 1.6) + vertexColor.g * 40.0);
  bright = twinkle * (0.3 + 1.2 * vertexColor.b * vertexColor.b) * smoothstep(0.16, 0.6, position.y + night * 0.002) * (1.0 + night * 0.008);
  gl_Position = viewProjection * vec4(eye + wall * 150.0, 1.0);
}
#pragma fragment
void main() {
  vec2 from = uv * 2.0 - 1.0;
  float near = max(1.0 - dot(from, from), 0.0);
  ink = vec4(color.rgb * (near * near * bright * color.a), 0.0);
}
