// A sky's own light at a height: four colours, mixed as light is.
vec3 Glow(float rise) {
  vec3 sky = mix(horizon.rgb * horizon.rgb, low.rgb * low.rgb, smoothstep(0.0, 0.08, rise));
  sky = mix(sky, high.rgb * high.rgb, smoothstep(0.04, 0.22, rise));
  return mix(sky, top.rgb * top.rgb, smoothstep(0.16, 0.52, rise));
}
