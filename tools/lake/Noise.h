#pragma once

namespace skip {

// Soft hills and hollows from 0 to 1, around 0.5. They repeat after so many
// cells to the side, so that the picture has no seam.
class Noise {
 public:
  Noise(unsigned seed, int repeat) : seed(seed), repeat(repeat) {}
  float At(float x, float y) const;
  // Finer and finer ones over each other, each half as strong.
  float Rough(float x, float y, int octaves) const;

 private:
  float Corner(int x, int y, int wrap) const;
  float Layer(float x, float y, int wrap) const;
  unsigned seed;
  int repeat;
};

}  // namespace skip
