// A ring that spreads over the picture and bends what it passes.
#pragma screen
uniform float distanceFactor;
uniform float timeFactor;
uniform float totalFactor;
uniform float waveWidth;
uniform float curWaveDis;
uniform vec4 startPos;  // origin bottom left
#pragma fragment
void main() {
  vec2 way = vec2(startPos.x, 1.0 - startPos.y) - uv;
  way.x *= sourceSize.x / sourceSize.y;
  float far = length(way);
  float inWave = clamp(waveWidth - abs(curWaveDis - far), 0.0, 1.0) / waveWidth;
  float bend = sin(far * distanceFactor + time * timeFactor) * totalFactor * 0.01 * inWave;
  ink = texture(source, uv + way / max(far, 0.0001) * bend);
}
