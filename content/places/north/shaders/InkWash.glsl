// Ink on paper: the picture washed out to one ink, darker along its edges, with
// the grain of the sheet. Only what shines keeps its colour.
#pragma screen
uniform sampler2D grain;
uniform vec4 wash;
uniform vec4 paper;
#pragma fragment
void main() {
  // All pixels are taken as they are: the picture keeps its size, and smoothing costs most here.
  highp ivec2 sheetSize = textureSize(grain, 0);  // powers of two
  highp ivec2 spot = ivec2(uv * vec2(1.4, 2.5) * vec2(sheetSize)) & (sheetSize - 1);
  vec4 sheet = texelFetch(grain, spot, 0);
  highp ivec2 size = textureSize(source, 0);
  highp vec2 at = uv * vec2(size), aside = (vec2(0.0002, 0.0) + sheet.xy * 0.004) * vec2(size);
  vec3 here = texelFetch(source, ivec2(at), 0).rgb;
  vec3 near = texelFetch(source, min(ivec2(at + aside), size - 1), 0).rgb;
  const vec3 eyes = vec3(0.3, 0.55, 0.15);
  float tone = dot(here, eyes), line = clamp(abs(tone - dot(near, eyes)) * 2.2, 0.0, 0.5);
  float light = clamp(tone * 1.22 + (sheet.z - 0.5) * 0.1 - line * 0.6, 0.0, 1.0);
  vec3 color = mix(wash.rgb, paper.rgb, light);
  float strong = max(max(here.r, here.g), here.b) - min(min(here.r, here.g), here.b);
  strong = max(strong, (here.r - here.b) * 3.6);  // warm things, such as the pebble, stand out
  ink = vec4(mix(color, here, clamp(strong * 1.9 - 0.42, 0.0, 0.85)), 1.0);
}
