#pragma once

#include <vector>

#include "engine/audio/Clip.h"

namespace skip {

// A clip as the analysis hears it: one channel at 44,100 Hz, whatever it was recorded with.
class MonoReader {
 public:
  static constexpr int kRate = 44100;

  explicit MonoReader(ClipRef clip) : clip(std::move(clip)) {}
  int SampleCount() const;
  // The same list each time; silence beyond the end.
  const std::vector<float>& Read(int first, int count);

 private:
  ClipRef clip;
  std::vector<float> channels, mono;
};

}  // namespace skip
