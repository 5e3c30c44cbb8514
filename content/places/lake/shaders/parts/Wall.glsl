// The sky of every place is painted into a small picture, which stands on a wall at
// the end of the world. Up the picture the wall shrinks, so that the horizon gets
// most of the rows:
//   picture.y = up / (up + bend), picture.x shrinks alike.
const highp float bend = 0.35, sight = 0.9;

// Aside and up, for a place of the picture.
highp vec2 OnWall(highp vec2 picture) {
  highp float rest = max(picture.y, 0.02);  // 1 at the horizon, 0 straight above
  return vec2((picture.x * 2.0 - 1.0) * sight, bend * (1.0 - picture.y)) / rest;
}

// What still water mirrors in this direction from the eye: divide by z per pixel.
highp vec3 Mirrored(highp vec3 way) {
  return vec3(way.x * bend / (2.0 * sight), -way.y, way.z * bend - way.y);
}
