// Rings that run out over the water from where something touched it. They lie
// flat and round, whatever their object does; they begin when `born` says.
#pragma mesh
uniform vec4 light;
uniform float level;        // of the water
instance highp float born;  // seconds, by the clock that also counts hours
instance float reach;       // how far the first one goes
instance float bright;
varying float strength;
#pragma vertex
void main() {
  Pass();
  float late = vertexColor.g * 3.0;  // 0, 1 or 2
  float age = time - born - late * 0.11;
  float far = reach * (1.0 - 0.16 * late) * (1.0 - exp(-age * 2.6)) + 0.6;
  float aside = length(position.xz) - 1.0;  // within the band of light
  vec2 way = position.xz / (aside + 1.0) * (far + aside * (1.4 + far * 0.5));
  strength = age < 0.0 ? 0.0 : bright * exp(-age * 2.4) * min(age * 12.0, 1.0) / (1.0 + late * 1.3);
  strength *= clamp(1.5 - age, 0.0, 1.0) * (1.0 - fogged);
  gl_Position = viewProjection * vec4(worldX.w + way.x, level, worldZ.w + way.y, 1.0);
}
#pragma fragment
void main() { ink = vec4(light.rgb, 0.4) * (strength * shade.r); }
