// One pass of the blur of a still background; more passes make it softer.
#pragma screen
uniform highp vec4 blur;  // z: how many pixels far it looks
#pragma fragment
vec3 At(float x, float y) {
  return texture(source, uv + vec2(x, y) * blur.z * sourceSize.zw).rgb;
}
void main() {
  ink = vec4(At(0.0, 0.0) * 0.2 +
             (At(1.5, 0.0) + At(-1.5, 0.0) + At(0.0, 1.5) + At(0.0, -1.5)) * 0.12 +
             (At(1.5, 1.5) + At(-1.5, 1.5) + At(1.5, -1.5) + At(-1.5, -1.5)) * 0.08, 1.0);
}
