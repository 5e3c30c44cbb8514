#pragma once

#include <vector>

#include "engine/audio/Clip.h"
#include "engine/audio/FourierTransform.h"

namespace skip {

// How loud each of 128 bands is at one moment of a clip, for all that dances to
// the music. A full tone in the middle of a band gives 1.
class Spectrum {
 public:
  static constexpr int kBins = 128;

  Spectrum();
  void Measure(const Clip& clip, double second, float volume);
  const std::vector<float>& Bins() const { return bins; }

 private:
  FourierTransform transform;
  std::vector<float> window, samples, values, bins;
};

}  // namespace skip
