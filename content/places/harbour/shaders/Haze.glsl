// A bank of evening mist, soft at all its edges.
#pragma mesh
instance vec4 color;
#pragma fragment
void main() {
  vec2 edge = 1.0 - abs(uv * 2.0 - 1.0);
  ink = vec4(color.rgb, 1.0) * (color.a * smoothstep(0.0, 0.7, edge.x) * smoothstep(0.0, 0.8, edge.y));
}
