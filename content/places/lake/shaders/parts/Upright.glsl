// Flat pictures that stand beside the road would lean outwards for a camera that looks down,
// the more the farther they are aside. They lean back as far as the camera instead.
void StandUpright() {
  vec3 up = normalize(vec3(viewProjection[0].y, viewProjection[1].y, viewProjection[2].y));
  vec3 lean = up * sign(up.y) - vec3(0.0, 1.0, 0.0);  // a target may have its first row below
  gl_Position = viewProjection * vec4(place + lean * (worldY.y * position.y), 1.0);
}
