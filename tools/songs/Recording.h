#pragma once

#include <string>
#include <vector>

namespace skip::songs {

constexpr int sampleRate = 48000;

// Stereo sound in memory.
struct Recording {
  std::vector<float> left, right;

  double Length() const { return static_cast<double>(left.size()) / sampleRate; }

  // LUFS of the part from `start` for `length` seconds, or of everything.
  double Loudness() const { return Loudness(0, Length()); }
  double Loudness(double start, double length) const;

  // The highest level that playing it reaches between the samples too, in dB.
  double TruePeak() const;
};

// FLAC, 16 bit. Both throw a std::runtime_error with the reason.
void SaveRecording(const Recording& recording, const std::string& path, bool mono = false);
Recording LoadRecording(const std::string& path);

double Decibel(double factor);
double Factor(double decibel);

}  // namespace skip::songs
