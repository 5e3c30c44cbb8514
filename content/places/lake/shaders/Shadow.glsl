// The soft shadow of what stands or leaps above: wherever that is, it lies on the ground,
// as deep as it is wide, and paler the higher that is.
#pragma mesh
uniform vec4 shadow;  // alpha: how dark
varying float strength;
#pragma vertex
void main() {
  Pass();
  strength = shadow.a * (1.0 - fogged) * max(1.0 - 0.1 * abs(worldY.w), 0.0);
  vec3 at = vec3(worldX.w, 0.0, worldZ.w) + vec3(position.x, 0.0, position.z) * length(worldX.xyz);
  gl_Position = viewProjection * vec4(at, 1.0);
}
#pragma fragment
void main() {
  vec2 away = uv * 2.0 - 1.0;
  ink = vec4(shadow.rgb, 1.0) * (strength * max(1.0 - dot(away, away), 0.0));
}
