// The evening sky with its hills, painted into a small picture that the sky
// shows and the water mirrors.
#pragma mesh
uniform sampler2D hills;
uniform sampler2D noise;
uniform vec4 top;
uniform vec4 high;
uniform vec4 low;
uniform vec4 horizon;
uniform vec4 sun;       // alpha: how bright it glows
uniform vec4 sunAt;     // aside, up, how large it is, how far it rises in a second
uniform float songTime; // seconds
uniform vec4 lookDown;  // sine and cosine of how far the viewer does
uniform vec4 farHills;
uniform vec4 nearHills;
uniform vec4 mist;      // alpha: how thick it lies
uniform vec4 aurora;    // alpha: how bright it is
uniform vec4 auroraTop;
uniform vec4 auroraAt;  // how high its two curtains hang, how far they stray, how rare they are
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
  // The sun, or the moon, stands low over the hills in its own glow.
  vec2 disc = sunAt.xy + vec2(0.0, sunAt.w * min(songTime, 150.0));
  vec2 way = Round(disc, wall - disc);
  float far = length(way) / sunAt.z, soft = max(0.1, fwidth(far));
  float glow = way.x * 2.0;
  vec3 shine = sun.rgb * sun.rgb;
  sky += shine * (sun.a / (1.0 + glow * glow * (1.0 + glow * glow)) * exp(-rise * 14.0));
  sky += shine * (0.55 * sun.a / (1.0 + far * far));
  sky = mix(sky, 0.1 + (1.25 + 0.45 * way.y / sunAt.z) * shine, smoothstep(0.98 + soft, 0.98 - soft, far));

  // Curtains of northern light: bright along their lower edge, drawn out into
  // rays above it, and not everywhere.
  vec4 fold = texture(noise, vec2(aside * 0.42 + time * 0.003, 0.37 + time * 0.0011));
  vec4 ray = texture(noise, vec2(aside * 0.5 + fold.x * 0.35 - time * 0.002, 0.71));
  vec2 edge = auroraAt.xy + fold.xy * vec2(auroraAt.z, 0.3);
  vec2 over = (rise - edge) / vec2(0.15, 0.19);
  vec2 curtain = smoothstep(-0.35, 0.2, over) * exp(-max(over, 0.0) * (2.1 - ray.yz)) *
                 (0.25 + ray.zw) * smoothstep(auroraAt.w, auroraAt.w + 0.37, ray.xx + vec2(0.0, 0.12));
  vec3 foot = aurora.rgb * aurora.rgb, crown = auroraTop.rgb * auroraTop.rgb;
  sky += aurora.a * (mix(foot, crown, clamp(over.x * 0.7, 0.0, 1.0)) * curtain.x +
                     mix(foot, crown, clamp(over.y * 0.7 + 0.2, 0.0, 1.0)) * curtain.y);

  vec4 cover = texture(hills, uv);
  vec3 haze = mist.rgb * mist.rgb;
  float low3 = exp(-up * 46.0);
  vec3 farthest = farHills.rgb * farHills.rgb, nearest = nearHills.rgb * nearHills.rgb;
  sky = mix(sky, mix(farthest, haze, low3 * 0.6), cover.x);
  sky = mix(sky, mix(mix(farthest, nearest, 0.5), haze, low3 * 0.5), cover.y);
  sky = mix(sky, mix(nearest, haze, low3 * 0.2), cover.z);
  // Banks of mist drift over the water, thin and bright, brightest below the sun.
  float veil = texture(noise, vec2(aside * 0.35 - time * 0.006, 0.13)).x;
  haze += shine * (0.4 * sun.a / (1.0 + glow * glow * 8.0));
  sky = mix(sky, haze, clamp(mist.a * 1.7 * exp(-up / (0.004 + 0.022 * veil * veil)), 0.0, 1.0));
  ink = vec4(sqrt(sky / (1.0 + 0.18 * sky)), 1.0);
}
