// A picture or a letter with a line around it. Its quad has grown by the line's
// width; `extra` tells where the picture itself lies: from 0 to 1.
#pragma flat
uniform vec4 outlineColor;
uniform float outlineWidth;  // units, of which a window has at least 1080 by 1920
#pragma fragment
float CoverAt(highp vec2 way) {
  highp vec2 within = extra + vec2(dFdx(extra.x), dFdy(extra.y)) * way;
  vec2 inside = step(vec2(0.0), within) * step(within, vec2(1.0));
  return PictureAt(uv + vec2(dFdx(uv.x), dFdy(uv.y)) * way).a * inside.x * inside.y;
}
void main() {
  float far = outlineWidth / max(abs(target.x) * 1080.0, abs(target.y) * 1920.0);
  float line = 0.0;
  for (float turn = 0.0; turn < 6.28; turn += 0.3927)
    line = max(line, CoverAt(far * vec2(cos(turn), sin(turn))));
  vec2 inside = step(vec2(0.0), extra) * step(extra, vec2(1.0));
  vec4 here = PictureAt(uv) * tint * (inside.x * inside.y);
  ink = here + vec4(outlineColor.rgb, 1.0) * (outlineColor.a * line * tint.a * (1.0 - here.a));
}
