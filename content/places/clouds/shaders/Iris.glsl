// A sky that opens in another one: seen only within a circle that grows.
#pragma flat
uniform float open;  // 1: all of it
#pragma fragment
void main() {
  float far = length(extra - 0.5) * 1.45;
  ink = Picture() * clamp((open - far) * 12.0 + open, 0.0, 1.0);
}
