/*
 * Turns samples into the loudness of each frequency and measures how much of it is new, with
 * helpers for sums, smoothing and stretching. GetSpectrum leaves its transformed values behind,
 * and News works on those, so it has to follow GetSpectrum for each piece of music.
 */
#include "analysis/SpectrumUtil.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace skip {

namespace {
constexpr float kLevel = 1.4f;  // all thresholds of the analysis were found with it
}

const std::vector<float>& SpectrumUtil::GetSpectrum(std::span<const float> samples) {
  values.resize(samples.size());
  std::ranges::transform(samples, values.begin(), [](float sample) { return sample * kLevel; });
  transform.RealFFT(values, true);
  // The first pair of values is left out, so 2048 samples give 1023 magnitudes.
  magnitudes.resize(values.size() / 2 - 1);
  for (std::size_t i = 0; i < magnitudes.size(); ++i) {
    const float real = values[2 * i + 2], imaginary = values[2 * i + 3];
    magnitudes[i] = std::sqrt(real * real + imaginary * imaginary);
  }
  return magnitudes;
}

// In loops that a processor does in one go for several bins.
float SpectrumUtil::News(int end) {
  // The last result becomes the one to compare with, without copying. On the first call it is
  // filled with zeros, so all that sounds is new.
  std::swap(sounding, before);
  sounding.assign(end, 0);
  before.resize(end);
  fresh.resize(end);
  // Both neighbours are read, so the outermost bins stay 0. With `end` 1023 the last value read is
  // number 2047, the last of 2048 samples; a larger `end` would read past them.
  for (int i = 1; i + 1 < end; ++i) {
    // Soft edges of the window, made afterwards: hard ones spread each tone over all others.
    const auto soft = [here = &values[2 * i + 2]](int part) {
      return 0.5f * here[part] - 0.25f * (here[part - 2] + here[part + 2]);
    };
    const float power = soft(0) * soft(0) + soft(1) * soft(1);
    // The eighth root of the power is the fourth root of the magnitude: 16 counts as 2, and 1 as
    // 1.
    sounding[i] = std::sqrt(std::sqrt(std::sqrt(power)));  // soft notes count as well
  }
  for (int i = 1; i + 1 < end; ++i) {
    // A tone that slides by one bin finds its old strength next door and adds nothing.
    const float known = std::max(std::max(before[i - 1], before[i]), before[i + 1]);
    fresh[i] = std::max(sounding[i] - known, 0.0f);
  }
  return Sum(fresh, 1, end - 1);
}

float SpectrumUtil::Sum(std::span<const float> input, int start, int end) {
  if (start >= end) return 0;
  return std::accumulate(input.begin() + start, input.begin() + end, 0.0f);
}

void SpectrumUtil::SmoothAt(std::span<float> input, int index, int windowSize) {
  const int half = windowSize / 2, size = static_cast<int>(input.size());
  // The divisor stays the whole window even where it is cut off: at index 2 with a window of 10,
  // entries 1 to 6 are added and divided by 10.
  input[index] = Sum(input, std::max(index - half, 1), std::min(index + half, size)) /
                 static_cast<float>(windowSize);
}

void SpectrumUtil::Smooth(std::span<float> input, int windowSize) {
  for (int i = 0; i < static_cast<int>(input.size()); ++i) SmoothAt(input, i, windowSize);
}

void SpectrumUtil::StretchArray(std::span<const float> input, int times, std::vector<float>& to) {
  // The zeros remain after the last value: {0, 4} stretched 4 times gives 0, 1, 2, 3, 0, 0, 0, 0.
  to.assign(input.size() * times, 0);
  for (std::size_t i = 0; i + 1 < input.size(); ++i)
    for (int j = 0; j < times; ++j)
      to[i * times + j] = std::lerp(input[i], input[i + 1], static_cast<float>(j) / times);
}

}  // namespace skip
