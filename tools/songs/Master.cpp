#include "Master.h"

#include <algorithm>
#include <cmath>
#include <deque>

namespace skip::songs {

namespace {

// How far each sample has to be turned down for nothing to pass the ceiling.
// The gain moves within a few milliseconds around a peak and comes back slowly,
// which the ear forgives; cutting the peaks off it would not.
std::vector<float> LimiterGains(const Recording& mix, double gain, double ceiling) {
  constexpr size_t ahead = sampleRate * 4 / 1000;
  const double release = std::exp(-1.0 / (0.12 * sampleRate));
  size_t count = mix.left.size();
  std::vector<float> wanted(count);
  for (size_t i = 0; i < count; ++i) {
    double peak = gain * std::max(std::abs(mix.left[i]), std::abs(mix.right[i]));
    wanted[i] = static_cast<float>(peak > ceiling ? ceiling / peak : 1);
  }

  // The lowest wish within the look-ahead, held until the average has got there.
  std::vector<float> lowest(count);
  std::deque<size_t> window;
  double held = 1;
  for (size_t i = 0; i < count + ahead; ++i) {
    if (i < count) {
      while (!window.empty() && wanted[window.back()] >= wanted[i]) window.pop_back();
      window.push_back(i);
    }
    if (i < ahead) continue;
    while (window.front() + 2 * ahead < i) window.pop_front();
    held = std::min<double>(wanted[window.front()], 1 - (1 - held) * release);
    lowest[i - ahead] = static_cast<float>(held);
  }

  std::vector<float> gains(count);
  double sum = count > 0 ? lowest[0] * ahead : 0;  // as if it had begun earlier
  for (size_t i = 0; i < count; ++i) {
    sum += lowest[i] - lowest[i >= ahead ? i - ahead : 0];
    gains[i] = static_cast<float>(sum / ahead);
  }
  return gains;
}

Recording Limited(const Recording& mix, double gain, double ceiling, double& reduction) {
  std::vector<float> gains = LimiterGains(mix, gain, ceiling);
  reduction = gains.empty() ? 0 : -Decibel(*std::min_element(gains.begin(), gains.end()));
  Recording limited = mix;
  for (size_t i = 0; i < gains.size(); ++i) {
    limited.left[i] *= static_cast<float>(gain * gains[i]);
    limited.right[i] *= static_cast<float>(gain * gains[i]);
  }
  return limited;
}

}  // namespace

Recording Mastered(const Recording& mix, double& reduction) {
  double ceiling = Factor(albumPeak - 0.3);
  double gain = Factor(albumLoudness - mix.Loudness());
  Recording master;
  for (int i = 0; i < 6; ++i) {
    master = Limited(mix, gain, ceiling, reduction);
    double missing = albumLoudness - master.Loudness();
    double over = master.TruePeak() - (albumPeak - 0.1);
    if (std::abs(missing) < 0.1 && over <= 0) break;
    gain *= Factor(missing);
    if (over > 0) ceiling *= Factor(-over);
  }
  return master;
}

void FadeOut(Recording& recording, double seconds) {
  size_t count = std::min(recording.left.size(), static_cast<size_t>(seconds * sampleRate));
  for (size_t i = 0; i < count; ++i) {
    size_t at = recording.left.size() - 1 - i;
    float level = std::pow(static_cast<float>(i) / count, 1.5f);
    recording.left[at] *= level;
    recording.right[at] *= level;
  }
}

void WrapAround(Recording& recording, double length) {
  size_t end = static_cast<size_t>(std::lround(length * sampleRate));
  for (auto* channel : {&recording.left, &recording.right}) {
    for (size_t i = end; i < channel->size(); ++i) (*channel)[i - end] += (*channel)[i];
    channel->resize(end);
  }
}

}  // namespace skip::songs
