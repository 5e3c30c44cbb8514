// Ink on paper: the picture washed out to one ink, darker along its edges, with
// the grain of the sheet. Only what shines keeps its colour.
#pragma screen
uniform sampler2D grain;
uniform vec4 wash;
uniform vec4 paper;
#pragma fragment
void main() {
  vec4 sheet = texture(grain, uv * vec2(1.4, 2.5));
  vec3 here = texture(source, uv).rgb;
  vec3 near = texture(source, uv + vec2(0.0022, 0.0016) + (sheet.xy - 0.5) * 0.004).rgb;
  const vec3 eyes = vec3(0.3, 0.55, 0.15);
  float tone = dot(here, eyes), line = clamp(abs(tone - dot(near, eyes)) * 2.2, 0.0, 0.5);
  float light = clamp(tone * 1.22 + (sheet.z - 0.5) * 0.1 - line * 0.6, 0.0, 1.0);
  vec3 color = mix(wash.rgb, paper.rgb, light);
  float strong = max(max(here.r, here.g), here.b) - min(min(here.r, here.g), here.b);
  ink = vec4(mix(color, here, clamp(strong * 1.9 - 0.42, 0.0, 0.85)), 1.0);
}
