// The pebble's trail: full in the middle, soft at both edges.
#pragma flat
#pragma fragment
void main() {
  float aside = abs(uv.x * 2.0 - 1.0);  // the band's own colour fades by 1 - aside
  ink = tint * ((1.0 + aside) * (1.0 - aside * aside) * 1.2);
}
