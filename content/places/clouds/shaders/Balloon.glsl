// A hot-air balloon in the morning light. Below the clouds it cannot be seen.
#pragma mesh
uniform sampler2D mainTexture;  // see tools/lake/Balloon.cpp
uniform vec4 cloth;             // bright parts of it
uniform float fire;             // 1: the burner is on, and the cloth glows from below
instance vec4 color;            // the others
#pragma fragment
void main() {
  vec4 at = texture(mainTexture, uv);
  vec3 paint = mix(mix(color.rgb, cloth.rgb, at.y), vec3(0.36, 0.22, 0.2), at.w);
  paint *= 0.45 + 0.85 * at.z;
  float glow = fire * (1.0 - at.w) * smoothstep(0.05, 0.75, uv.y);
  paint += (paint + 0.25) * vec3(0.9, 0.5, 0.16) * glow;
  float above = clamp(place.y * 0.7, 0.0, 1.0) * color.a;
  ink = vec4(mix(paint, fogColor.rgb, fogged * 0.8), 1.0) * (at.x * above);
}
