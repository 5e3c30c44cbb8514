// A level ground without end, around the viewer: where it lies, and what it mirrors.
void main() {
  highp vec3 place = vec3(eye.x, 0.0, eye.z) + position * vec3(3000.0, 0.0, 3000.0);
  at = Mirrored(place - eye);
  wave = place.xz;
  gl_Position = viewProjection * vec4(place, 1.0);
}
