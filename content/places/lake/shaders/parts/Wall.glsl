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

// Beside its ends the picture goes on folded: as its own reflection, and forward again before
// the sun comes twice. Only wide windows see that far. An end lies at 1 here.
const highp float ends = 8.0 / 9.0;  // on the wall; the model lake/Sky has edges at each half of it
highp float Inside(highp float aside, highp float folded) {
  highp float most = 1.0 - folded * abs(aside - roundEven(aside));
  return clamp(aside, -most, most);
}

// The same for what a ground mirrors, as picture.x. The nearer to the viewer, the less it is
// folded, for lights high in the sky would lie there in zigzags: it is drawn out instead.
highp float MirroredAside(highp vec2 place) {
  highp float end = (1.0 - place.y) * (ends / (2.0 * sight)), aside = place.x / end;
  highp float near = min(3.0 * place.y * place.y, 1.0), far = 1.0 - near;
  highp float drawnOut = aside * inversesqrt(1.0 + aside * aside);
  return 0.5 + mix(Inside(aside, far * far), drawnOut, near * near) * end;
}
