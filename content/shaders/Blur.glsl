// One of the two passes that make a picture soft; the other goes the other way.
#pragma screen
uniform highp vec4 way;  // one pixel to the side, or one up
#pragma fragment
void main() {
  // Each outer reading lies between two pixels and takes both, so five see nine.
  vec3 sum = texture(source, uv).rgb * 0.2270;
  sum += (texture(source, uv + way.xy * 1.3846).rgb + texture(source, uv - way.xy * 1.3846).rgb) * 0.3162;
  sum += (texture(source, uv + way.xy * 3.2308).rgb + texture(source, uv - way.xy * 3.2308).rgb) * 0.0703;
  ink = vec4(sum, 1.0);
}
