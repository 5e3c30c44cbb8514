// Night over a town: the moon in drifting cloud, towers whose windows the music
// lights from below. Painted as lake/Evening is, on the same wall.
#pragma mesh
uniform sampler2D town;      // see tools/lake/Town.cpp
uniform sampler2D noise;
uniform sampler2D spectrum;  // what is heard, see MusicTexture
uniform vec4 top;
uniform vec4 high;
uniform vec4 low;
uniform vec4 horizon;
uniform vec4 moon;
uniform vec4 towers;
uniform vec4 roofs;
uniform vec4 mist;           // alpha: how thick it lies
uniform vec4 warm;           // of the windows
uniform vec4 dance;          // of those that the music lights
uniform float songTime;      // seconds: the moon climbs
uniform vec4 lookDown;       // sine and cosine of how far the viewer does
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

  vec2 full = vec2(-0.19, 0.088 + 0.00008 * min(songTime, 120.0));
  vec2 from = Round(full, wall - full);
  float far = length(from);
  float cloud = texture(noise, vec2(aside * 0.55 + time * 0.004, up * 1.6 + 0.2)).x;
  float veil = smoothstep(0.42, 0.7, cloud);
  vec3 light = moon.rgb * moon.rgb;
  float disc = clamp((0.036 - far) * 260.0, 0.0, 1.0);
  float seas = texture(noise, from * 5.0 + 0.3).y;
  sky += light * (exp(-far * 11.0) * 0.35 + 0.1 * exp(-far * 3.0)) * (0.7 + 0.8 * veil);
  sky = mix(sky, light * (0.66 + 0.58 * seas), disc * (1.0 - 0.5 * veil));

  vec4 place = texture(town, uv);
  vec3 haze = mist.rgb * mist.rgb;
  float low3 = exp(-up * 30.0);
  sky = mix(sky, mix(towers.rgb * towers.rgb, haze, low3 * 0.55), place.x);
  float part = floor(place.w * 11.99);
  float level = texture(spectrum, vec2((part + 0.5) / 64.0, 0.5)).r * (1.0 + part * 0.5);
  float lit = smoothstep(up * 8.0 - 0.1, up * 8.0 + 0.1, level);
  sky += place.x * (1.0 - place.y) * place.z *
         (warm.rgb * warm.rgb * 0.45 + dance.rgb * dance.rgb * lit * 1.3);
  sky = mix(sky, mix(roofs.rgb * roofs.rgb, haze, low3 * 0.3), place.y);
  sky = mix(sky, haze, mist.a * 0.8 * exp(-up * up * 900.0));
  ink = vec4(sqrt(sky / (1.0 + 0.18 * sky)), 1.0);
}
