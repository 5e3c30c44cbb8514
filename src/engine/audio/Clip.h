#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/Recording.h"

namespace skip {

// A sound, mono or stereo. Whoever plays it keeps it alive.
class Clip {
 public:
  static constexpr int kLongest = 30 * 60;  // seconds

  std::string name;  // clips are told apart by it
  float gain = 1;    // it sounds so much louder than it was recorded
  float Length() const { return rate ? static_cast<float>(SampleCount()) / rate : 0; }  // seconds
  int SampleCount() const { return count; }
  int Channels() const { return channels; }
  int Rate() const { return rate; }
  // `size` samples of each channel, interleaved, from -1 to 1; silence beyond both ends.
  void Read(int offset, int size, float* to) const;
  // So many samples were never there; before anybody plays it.
  void SkipStart(int size);
  void SkipEnd(int size);
  Clip WithSkippedEnd() const;

  static std::shared_ptr<Clip> FromSamples(std::string name, int channels, int rate,
                                           const std::vector<float>& interleaved);
  // WAV, FLAC, Ogg or MP3; none when it does not decode. Fails when it is too long to be
  // kept in memory. From any thread. What is given by its path must not go away.
  static std::shared_ptr<Clip> Decode(std::string name, const std::string& path);
  static std::shared_ptr<Clip> Decode(std::string name, std::vector<std::uint8_t> file,
                                      const Recording::GoOn& goOn = {});
  static std::shared_ptr<Clip> Decode(std::string name, std::unique_ptr<Recording> recording,
                                      const Recording::GoOn& goOn = {});

 private:
  friend class Mixer;
  void Take(std::vector<std::int16_t> all);
  void Fetch(int first, int size, std::int16_t* to) const;  // within the clip

  std::shared_ptr<const std::vector<std::int16_t>> samples;
  std::shared_ptr<Recording> recording;  // in place of the samples
  int channels = 0, rate = 0, count = 0, skippedAtStart = 0, skippedAtEnd = 0;
};
using ClipRef = std::shared_ptr<Clip>;

}  // namespace skip
