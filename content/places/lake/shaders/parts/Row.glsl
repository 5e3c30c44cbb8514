// How far a row of pixels reaches over level ground, for a camera that sees a right
// angle: by the distance along its view, and its height above the place.
// What is thinner than that has to grow as deep, and pale: it would glitter.
highp float Row(highp float away, highp float below) {
  return 2.0 * abs(target.y) * away * away / max(below, 0.1);
}
