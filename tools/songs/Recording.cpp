/*
 * Measures stereo sound against the loudness standard and moves it between memory and FLAC files.
 * Both measurements go through one meter that is fed interleaved frames of the wanted part, each
 * asking for the mode it needs. Saving turns floats into 16 bit samples with a little noise,
 * loading turns a file back into two sides of equal length. The right side must be as long as the
 * left, whose size alone sets the bounds.
 */
#include "Recording.h"

#include <ebur128.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <random>
#include <stdexcept>

namespace skip::songs {

namespace {

using Meter = std::unique_ptr<ebur128_state, void (*)(ebur128_state*)>;

Meter Measure(const Recording& recording, double start, double length, int mode) {
  Meter meter(ebur128_init(2, sampleRate, mode),
              [](ebur128_state* state) { ebur128_destroy(&state); });
  // Both bounds are clamped, so a part that runs past the end is shortened and one that starts
  // there is empty. A negative start is not allowed for.
  size_t first = std::min(recording.left.size(), static_cast<size_t>(start * sampleRate));
  size_t count = std::min(recording.left.size() - first, static_cast<size_t>(length * sampleRate));
  std::vector<float> frames(2 * count);
  for (size_t i = 0; i < count; ++i) {
    frames[2 * i] = recording.left[first + i];
    frames[2 * i + 1] = recording.right[first + i];
  }
  ebur128_add_frames_float(meter.get(), frames.data(), count);
  return meter;
}

}  // namespace

// The floor keeps the logarithm finite: a factor of 0 gives -180 dB.
double Decibel(double factor) { return 20 * std::log10(std::max(factor, 1e-9)); }

double Factor(double decibel) { return std::pow(10, decibel / 20); }

double Recording::Loudness(double start, double length) const {
  double loudness = 0;
  ebur128_loudness_global(Measure(*this, start, length, EBUR128_MODE_I).get(), &loudness);
  // Silence measures as minus infinity, which would spoil tables and comparisons.
  return std::max(loudness, -99.0);
}

double Recording::TruePeak() const {
  Meter meter = Measure(*this, 0, Length(), EBUR128_MODE_TRUE_PEAK);
  double left = 0, right = 0;
  ebur128_true_peak(meter.get(), 0, &left);
  ebur128_true_peak(meter.get(), 1, &right);
  return Decibel(std::max(left, right));
}

void SaveRecording(const Recording& recording, const std::string& path, bool mono) {
  SF_INFO info{};
  info.samplerate = sampleRate;
  info.channels = mono ? 1 : 2;
  info.format = SF_FORMAT_FLAC | SF_FORMAT_PCM_16;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
  double effort = 0.25;
  sf_command(file, SFC_SET_COMPRESSION_LEVEL, &effort, sizeof effort);

  // A trace of noise keeps long tails from crumbling at 16 bits; silence stays silent.
  std::minstd_rand random(1);
  std::uniform_real_distribution<float> half(-0.5f, 0.5f);
  auto sample = [&](float value) {
    // Two halves add up to a triangular spread of at most one step either way. The fixed seed
    // gives the same samples at every run.
    float dither = value == 0 ? 0 : half(random) + half(random);
    return static_cast<short>(std::clamp(std::lround(value * 32767 + dither), -32768L, 32767L));
  };
  std::vector<short> frames;
  for (size_t i = 0; i < recording.left.size(); ++i) {
    if (mono) {
      frames.push_back(sample((recording.left[i] + recording.right[i]) / 2));
    } else {
      frames.push_back(sample(recording.left[i]));
      frames.push_back(sample(recording.right[i]));
    }
  }
  auto count = static_cast<sf_count_t>(frames.size() / info.channels);
  bool written = sf_writef_short(file, frames.data(), count) == count;
  // Closing comes first in the condition, so the file is closed even after a short write.
  if (sf_close(file) != 0 || !written) throw std::runtime_error(path + ": could not be written");
}

Recording LoadRecording(const std::string& path) {
  SF_INFO info{};
  SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
  if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
  std::vector<float> frames(info.frames * info.channels);
  sf_readf_float(file, frames.data(), info.frames);
  sf_close(file);
  Recording recording;
  for (size_t i = 0; i < frames.size(); i += info.channels) {
    recording.left.push_back(frames[i]);
    // With one channel this is the same sample as on the left, with two it is the next one.
    recording.right.push_back(frames[i + info.channels - 1]);
  }
  return recording;
}

}  // namespace skip::songs
