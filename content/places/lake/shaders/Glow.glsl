// Light that something above throws on the water: wherever that is, it lies on
// the surface, weaker the higher the source.
#pragma mesh
uniform float level;    // of the surface
uniform float reach;    // how high the source can be
instance vec4 color;
varying float strength;
#pragma vertex
void main() {
  Pass();
  vec3 at = vec3(place.x, level, place.z);
  strength = clamp(1.0 - (worldY.w - level) / reach, 0.0, 1.0) * (1.0 - fogged);
  gl_Position = viewProjection * vec4(at, 1.0);
}
#pragma fragment
void main() { ink = vec4(color.rgb * (color.a * strength * shade.r), 0.0); }
