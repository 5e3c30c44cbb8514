// Models in lines of light: a triangle's corners lie at 0,0, 1,0 and 0,1 of its
// picture, so the nearest edge is known everywhere. Below the ground they are not seen.
#pragma mesh
uniform float backFaces;  // 1: those, too
instance vec4 color;
#pragma fragment
void main() {
  float third = 1.0 - uv.x - uv.y;
  vec3 edge = vec3(uv, third) / max(fwidth(vec3(uv, third)), 0.0001);
  float line = clamp(1.5 - min(min(edge.x, edge.y), edge.z), 0.0, 1.0);
  float seen = gl_FrontFacing || backFaces > 0.5 ? 1.0 : 0.0;
  seen *= clamp(place.y * 0.7, 0.0, 1.0) * (1.0 - fogged);
  ink = vec4(color.rgb, 0.3) * (color.a * line * seen);
}
