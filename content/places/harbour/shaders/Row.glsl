// A row of houses along the canal. Each dances to its own part of the music:
// windows light up from the door to the gable. Upside down in the water the
// waves bend it.
#pragma mesh
uniform sampler2D houses;    // see tools/lake/Houses.cpp
uniform sampler2D spectrum;  // what is heard, see MusicTexture
uniform vec4 wall;
uniform vec4 eaves;
uniform vec4 warm;
uniform vec4 dance;
uniform vec4 mist;
uniform vec4 flare;          // alpha: all windows at once
uniform vec4 part;           // of the picture: where it begins, how often it lies there, how much of its height
uniform float mirrored;      // 1: bent by the waves
#pragma fragment
precision highp float;
float Wave(float turns) {  // nearly a sine
  turns = fract(turns) - 0.5;
  return turns * (16.0 * abs(turns) - 8.0);
}
void main() {
  vec2 at = vec2(part.x + uv.x * part.y, 1.0 - (1.0 - uv.y) * part.z);
  float ripple = Wave(place.y * 0.796 + time * 0.35 + 0.25 * Wave(place.z * 0.207 + time * 0.159));
  at += vec2(0.0011, 0.022) * (ripple * mirrored * (1.0 - at.y));
  vec4 house = texture(houses, at);
  float band = floor(house.z * 11.99);
  float heard = texelFetch(spectrum, ivec2(band, 0), 0).r * (1.0 + band * 0.5);
  float lit = max(smoothstep(house.w - 0.06, house.w + 0.06, heard), flare.a);
  float own = fract(house.z * 7.3);  // no two houses are alike
  vec3 color = mix(wall.rgb, eaves.rgb, 1.0 - at.y) * (0.75 + 0.5 * own);
  color += warm.rgb * exp((at.y - 1.0) * 14.0) * 0.35;  // the lamps of the quay
  color = mix(color, warm.rgb * 0.5, house.y * 0.7);
  color += house.y * lit * (mix(warm.rgb, dance.rgb, step(0.45, own)) * 0.95 + 0.1);
  float way = distance(place, eye);
  float far = clamp((way - fogRange.x) * fogRange.y, 0.0, 1.0);
  color = mix(color, mist.rgb, far * 0.75 * (1.0 - 0.6 * house.y));
  float cover = house.x * clamp(at.y * 60.0 - 1.0, 0.0, 1.0) * step(at.y, 0.995);
  cover *= clamp(2.2 - way * 0.0065, 0.0, 1.0);  // the end is lost in the air
  cover *= mix(1.0, 0.62 * uv.y, mirrored);
  ink = vec4(color, 1.0) * cover;
}
