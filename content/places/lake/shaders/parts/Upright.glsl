// Flat pictures that stand beside the road would lean outwards for a camera that looks down,
// the more the farther they are aside. They lean back as far as the camera instead. What is
// black in the mesh is their image in the water below.
void StandUpright() {
  vec3 up = normalize(vec3(viewProjection[0].y, viewProjection[1].y, viewProjection[2].y));
  vec3 lean = up * sign(up.y) - vec3(0.0, 1.0, 0.0);  // a target may have its first row below
  float rise = worldY.y * position.y + min(worldY.w, 0.0);  // above its foot, or the water
  vec3 above = vec3(0.0, place.y, 0.0) + lean * rise;
  gl_Position = viewProjection * vec4(vec3(place.x, 0.0, place.z) + above * (2.0 * shade.r - 1.0), 1.0);
}
