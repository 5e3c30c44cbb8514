// Light in the colours of its corners, with no picture.
#pragma flat
#pragma fragment
void main() { ink = vec4(tint.rgb, 0.0); }
