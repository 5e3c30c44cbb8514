// A light that lies across the road.
#pragma flat
#pragma vertex
#include "lake/parts/Row"
void main() {
  Pass();
  // A row and a half more on either side; the picture is stretched over it.
  gl_Position = Project(position);
  float more = 1.5 * Row(gl_Position.w, eye.y - position.y);
  gl_Position += viewProjection[2] * (extra.y < 0.5 ? more : -more);
}
#pragma fragment
void main() { ink = Picture() * clamp(1.0 - 3.0 * abs(dFdy(extra.y)), 0.0, 1.0); }
