// The upper sky of a song's own picture, over the towers of cloud.
#pragma flat
#pragma fragment
void main() { ink = Picture() * clamp((0.33 - extra.y) * 12.0, 0.0, 0.75); }
