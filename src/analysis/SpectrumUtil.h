#pragma once

#include <span>
#include <vector>

#include "engine/audio/FourierTransform.h"

namespace skip {

// How loud each frequency is in a piece of music, and the sums that finding
// onsets and beats share.
class SpectrumUtil {
 public:
  // Of one channel; a power of two of samples. Without the constant part, so entry
  // i belongs to the frequency i + 1 times the rate by their number. The same list each time.
  const std::vector<float>& GetSpectrum(std::span<const float> samples);

  // How much sounds in the last spectrum that did not in the one before it: a voice that moves
  // on is new without growing louder, and one that only trembles is not.
  float News(int end);  // bins, without `end`

  static float Sum(std::span<const float> input, int start, int end);  // without `end`
  // The mean of half a window before each value and half a window from it on. The first
  // value counts nowhere, and those before are smooth already.
  static void Smooth(std::span<float> input, int windowSize);
  static void SmoothAt(std::span<float> input, int index, int windowSize);  // one value alone
  // Fills `to` with so many values for each one, on straight lines; nothing follows the last.
  static void StretchArray(std::span<const float> input, int times, std::vector<float>& to);

 private:
  FourierTransform transform;
  std::vector<float> values, magnitudes, sounding, before, fresh;
};

}  // namespace skip
