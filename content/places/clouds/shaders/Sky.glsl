// Morning above the clouds: towers of cloud with the sun behind them, its rays
// in high veils. Painted as lake/Evening is, on the same wall.
#pragma mesh
uniform sampler2D clouds;   // see tools/lake/Clouds.cpp
uniform sampler2D noise;
uniform vec4 top;
uniform vec4 high;
uniform vec4 low;
uniform vec4 horizon;
uniform vec4 sun;
uniform vec4 dim;           // of a cloud
uniform vec4 light;         // on it
uniform vec4 mist;          // alpha: how thick it lies
uniform float songTime;     // seconds: the sun rises
uniform vec4 lookDown;      // sine and cosine of how far the viewer does
#pragma vertex
void main() {
  Pass();
  gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}
#pragma fragment
precision highp float;
#include "lake/parts/Wall"
#include "lake/parts/Glow"
#include "lake/parts/Round"
void main() {
  vec2 wall = OnWall(uv);
  float aside = wall.x, up = wall.y;
  float rise = up * inversesqrt(1.0 + up * up);
  vec3 sky = Glow(rise);

  vec2 full = vec2(0.23, 0.005 + 0.0007 * min(songTime, 130.0));
  vec2 from = Round(full, wall - full);
  float far = length(from);
  vec3 shine = sun.rgb * sun.rgb;
  float rays = texture(noise, vec2(atan(from.y, from.x) * 0.55, time * 0.006)).x;
  sky += shine * (exp(-far * 7.0) * 0.75 + exp(-far * 2.2) * 0.26 * smoothstep(0.35, 0.75, rays));
  float veil = texture(noise, vec2(aside * 0.35 + time * 0.002, up * 2.2)).x;
  sky = mix(sky, shine * 0.9, smoothstep(0.52, 0.8, veil) * 0.35 * exp(-rise * 2.0));
  sky += shine * clamp((0.034 - far) * 220.0, 0.0, 1.0);

  vec4 cloud = texture(clouds, uv);
  float lit = smoothstep(0.25, 0.95, cloud.z);
  vec3 puff = mix(dim.rgb * dim.rgb, light.rgb * light.rgb, lit) +
              shine * 0.55 * lit * lit * exp(-far * 3.0);
  vec3 haze = mist.rgb * mist.rgb;
  sky = mix(sky, mix(puff, haze, 0.35 * exp(-up * 14.0)), cloud.x * 0.94);
  sky = mix(sky, mix(puff, haze, 0.55 * exp(-up * 30.0)), cloud.y);
  sky = mix(sky, haze, mist.a * exp(-up * 38.0) * 0.9);
  ink = vec4(sqrt(sky / (1.0 + 0.18 * sky)), 1.0);
}
