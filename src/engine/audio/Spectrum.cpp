/*
 * Measures how loud the bands of a clip are around one moment. The constructor prepares a window
 * once; each Measure then weights a stretch of samples with it, transforms them in place and
 * leaves the magnitudes, times the volume, in bins.
 */
#include "engine/audio/Spectrum.h"

#include <cmath>
#include <numbers>
#include <numeric>

namespace skip {

namespace {
constexpr int kSamples = 2 * Spectrum::kBins;
}

Spectrum::Spectrum() : window(kSamples), values(kSamples), bins(kBins) {
  transform.A = 1;
  constexpr double kTurn = 2 * std::numbers::pi / kSamples;
  for (int i = 0; i < kSamples; ++i)  // Blackman-Harris
    window[i] =
        static_cast<float>(0.35875 - 0.48829 * std::cos(kTurn * i) +
                           0.14128 * std::cos(2 * kTurn * i) - 0.01168 * std::cos(3 * kTurn * i));
  const float sum = std::accumulate(window.begin(), window.end(), 0.0f);
  // A tone's strength is split between its positive and negative frequency, so the window must add
  // up to 2 for a full tone to give 1.
  for (float& share : window) share *= 2 / sum;
}

void Spectrum::Measure(const Clip& clip, double second, float volume) {
  samples.resize(static_cast<std::size_t>(kSamples) * clip.Channels());
  // The stretch is centred on the moment, so its start is negative for the first 128 frames of a
  // clip.
  clip.Read(static_cast<int>(second * clip.Rate()) - kSamples / 2, kSamples, samples.data());
  // Only the first channel is measured.
  for (int i = 0; i < kSamples; ++i) values[i] = samples[i * clip.Channels()] * window[i];
  transform.RealFFT(values, true);
  bins[0] = std::abs(values[0]) * volume;  // values[1] is the highest band, which nobody hears
  for (int i = 1; i < kBins; ++i) {
    const float real = values[2 * i], imaginary = values[2 * i + 1];
    bins[i] = std::sqrt(real * real + imaginary * imaginary) * volume;
  }
}

}  // namespace skip
