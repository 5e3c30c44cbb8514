// A way on the wall of the sky, from something that stands at `place`, as a viewer sees
// it who looks down at the road: what is round in it is round in the window.
vec2 Round(vec2 place, vec2 way) {
  float deep = lookDown.y - place.y * lookDown.x;
  return vec2(way.x + place.x * way.y * lookDown.x / deep, way.y / deep);
}
