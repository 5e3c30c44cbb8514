#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace skip {

// Decoded sound, mono or stereo. Whoever plays it keeps it alive.
class Clip {
 public:
  std::string name;  // clips are told apart by it
  float Length() const { return rate ? static_cast<float>(SampleCount()) / rate : 0; }  // seconds
  int SampleCount() const { return channels ? static_cast<int>(samples.size()) / channels : 0; }
  int Channels() const { return channels; }
  int Rate() const { return rate; }
  // `count` samples of each channel, interleaved, from -1 to 1; silence beyond both ends.
  void Read(int offset, int count, float* to) const;

  static std::shared_ptr<Clip> FromSamples(std::string name, int channels, int rate,
                                           const std::vector<float>& interleaved);
  // WAV, FLAC, Ogg or MP3, at most half an hour; none when it does not decode. From any thread.
  static std::shared_ptr<Clip> Decode(std::string name, const std::string& path);
  static std::shared_ptr<Clip> Decode(std::string name, const std::uint8_t* data, std::size_t size);

 private:
  friend class Mixer;
  std::vector<std::int16_t> samples;
  int channels = 0, rate = 0;
};
using ClipRef = std::shared_ptr<Clip>;

}  // namespace skip
