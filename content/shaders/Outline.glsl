// A picture or a letter with a line around it. Its quad has grown by the line's
// width; `extra` tells where the picture itself lies: from 0 to 1.
#pragma flat
uniform vec4 outlineColor;
uniform float outlineWidth;  // pixels
#pragma fragment
float CoverAt(highp vec2 way) {
  highp vec2 within = extra + vec2(dFdx(extra.x), dFdy(extra.y)) * way;
  vec2 inside = step(vec2(0.0), within) * step(within, vec2(1.0));
  return PictureAt(uv + vec2(dFdx(uv.x), dFdy(uv.y)) * way).a * inside.x * inside.y;
}
void main() {
  float far = outlineWidth, slant = far * 0.707;
  float line = max(max(max(CoverAt(vec2(far, 0.0)), CoverAt(vec2(-far, 0.0))),
                       max(CoverAt(vec2(0.0, far)), CoverAt(vec2(0.0, -far)))),
                   max(max(CoverAt(vec2(slant)), CoverAt(vec2(-slant))),
                       max(CoverAt(vec2(slant, -slant)), CoverAt(vec2(-slant, slant)))));
  vec2 inside = step(vec2(0.0), extra) * step(extra, vec2(1.0));
  vec4 here = PictureAt(uv) * tint * (inside.x * inside.y);
  ink = here + vec4(outlineColor.rgb, 1.0) * (outlineColor.a * line * tint.a * (1.0 - here.a));
}
