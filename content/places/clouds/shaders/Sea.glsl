// A sea of clouds: soft heaps with the sun behind them, deep and cool where they
// part, and darker towards the viewer, so that the stones stand out.
#pragma mesh
uniform sampler2D evening;
uniform sampler2D heaps;   // see tools/lake/Clouds.cpp
uniform vec4 deep;         // between the clouds
uniform vec4 shadow;
uniform vec4 crest;        // in the light
uniform vec4 glint;
uniform highp vec4 offset; // how far they have drifted
uniform float cover;       // 0: they part, and one looks far down
varying highp vec3 at;     // on the wall of the sky, see lake/parts/Wall
varying highp vec2 wave;
#pragma vertex
#include "lake/parts/Wall"
#include "lake/parts/Ground"
#pragma fragment
precision highp float;
#include "lake/parts/Wall"
void main() {
  highp vec2 place = at.xy / at.z;
  float steep = place.y;
  vec4 big = texture(heaps, wave * vec2(0.0145, -0.0115) + offset.xy);
  vec4 small = texture(heaps, wave.yx * vec2(0.031, 0.037) + offset.yx * 1.6);
  float dusk = smoothstep(0.08, 0.8, steep);
  // Large heaps make the distance; right below the viewer the small ones are seen.
  vec2 seen = mix(big.xy, small.xy, 0.25 + 0.5 * dusk);
  float lit = clamp(seen.y * 1.15 - 0.18, 0.0, 1.0);
  float gap = smoothstep(0.66 - 0.3 * cover, 0.4 - 0.3 * cover, seen.x);
  vec3 color = mix(shadow.rgb, crest.rgb, lit * lit * (1.25 - 0.6 * dusk));
  // Through a gap near the viewer the heaps below are seen.
  vec3 below = mix(deep.rgb, shadow.rgb, clamp(big.y * 1.6 - 0.5, 0.0, 0.9) * dusk);
  color = mix(color, below, gap * 0.75) * (1.0 - 0.3 * dusk);
  // The road lies in their shade: glowing rims need a dark ground.
  float road = smoothstep(1.5, 0.5, abs(place.x) / steep) * smoothstep(0.03, 0.12, steep);
  color *= mix(vec3(1.0), shadow.rgb, 0.75 * road);
  // One pixel is half the work of a mix of four; a grain softens the edges between them.
  highp vec2 sky = vec2(textureSize(evening, 0));
  float grain = fract(dot(wave, vec2(7.5, 3.25))) - 0.5;
  vec3 far = texelFetch(evening, ivec2(MirroredAside(place) * sky.x + grain, 0.985 * sky.y), 0).rgb;
  color = mix(color, far, exp(-steep * 9.0) * 0.9);
  color += glint.rgb * (exp(-abs(place.x - 0.069) * 7.0 - steep * 3.2) * lit * 0.4);
  ink = vec4(color, 1.0);
}
