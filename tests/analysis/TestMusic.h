#pragma once

#include <cmath>
#include <numbers>
#include <vector>

#include "engine/audio/Clip.h"
#include "engine/core/Math.h"

namespace skip {

constexpr float kTestLength = 45;

// Soft plucked notes, one every 0.3 s from 0.01 s on: every eighth is loud, the odd
// ones are faint or rest, and the middle is quieter than the rest.
inline ClipRef TestMusic(int rate = 44100, int channels = 1, float loudness = 1) {
  std::vector<float> samples(static_cast<std::size_t>(kTestLength * rate) * channels);
  for (int note = 0; note < 130; ++note) {
    float level = note % 8 == 0 ? 0.6f : note % 2 == 0 ? 0.3f : note % 4 == 1 ? 0.08f : 0;
    if (note >= 48 && note < 80) level /= 4;
    const double start = 0.01 + 0.3 * note, pitch = 220 * std::exp2((5 * note) % 12 / 12.0);
    const int first = CeilToInt(start * rate);
    for (int i = first; i < first + rate && i < kTestLength * rate; ++i) {
      const double since = static_cast<double>(i) / rate - start;
      const double value =
          level * std::exp(-10 * since) * std::sin(2 * std::numbers::pi * pitch * since) * loudness;
      for (int channel = 0; channel < channels; ++channel)
        samples[i * channels + channel] += static_cast<float>(value);
    }
  }
  return Clip::FromSamples("test", channels, rate, samples);
}

}  // namespace skip
