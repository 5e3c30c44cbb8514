#include "engine/audio/Spectrum.h"

#include <cmath>
#include <numbers>
#include <numeric>

namespace skip {

namespace {
constexpr int kSamples = 2 * Spectrum::kBins;
}

Spectrum::Spectrum() : window(kSamples), bins(kBins), turns(kBins), values(kSamples) {
  constexpr double kTurn = 2 * std::numbers::pi / kSamples;
  for (int i = 0; i < kSamples; ++i)  // Blackman-Harris
    window[i] =
        static_cast<float>(0.35875 - 0.48829 * std::cos(kTurn * i) +
                           0.14128 * std::cos(2 * kTurn * i) - 0.01168 * std::cos(3 * kTurn * i));
  const float sum = std::accumulate(window.begin(), window.end(), 0.0f);
  for (float& share : window) share *= 2 / sum;
  for (int i = 0; i < kBins; ++i) turns[i] = std::polar(1.0f, static_cast<float>(-kTurn * i));
}

// The fast Fourier transform, in place: reversed order first, then growing butterflies.
void Spectrum::Transform() {
  for (int i = 1, j = 0; i < kSamples; ++i) {
    int bit = kSamples / 2;
    for (; j & bit; bit /= 2) j ^= bit;
    j ^= bit;
    if (i < j) std::swap(values[i], values[j]);
  }
  for (int span = 1; span < kSamples; span *= 2)
    for (int i = 0; i < kSamples; i += 2 * span)
      for (int k = 0; k < span; ++k) {
        const auto even = values[i + k];
        const auto odd = values[i + k + span] * turns[k * (kBins / span)];
        values[i + k] = even + odd;
        values[i + k + span] = even - odd;
      }
}

const std::vector<float>& Spectrum::Of(const Clip& clip, double second, float volume) {
  samples.resize(static_cast<std::size_t>(kSamples) * clip.Channels());
  clip.Read(static_cast<int>(second * clip.Rate()) - kSamples / 2, kSamples, samples.data());
  for (int i = 0; i < kSamples; ++i) values[i] = samples[i * clip.Channels()] * window[i];
  Transform();
  for (int i = 0; i < kBins; ++i) bins[i] = std::abs(values[i]) * volume;
  return bins;
}

}  // namespace skip
