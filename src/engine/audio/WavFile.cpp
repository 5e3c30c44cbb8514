#include "engine/audio/WavFile.h"

#include <cstdint>
#include <vector>

#include "engine/audio/Clip.h"
#include "engine/audio/Sample.h"
#include "engine/files/Files.h"

namespace skip {

std::string WavFile::Head(int channels, int rate, std::size_t bytes) {
  constexpr std::uint32_t kBehindSize = 36, kPlain = 1, kBits = 16, kSample = kBits / 8;
  const auto width = static_cast<std::uint32_t>(channels), size = static_cast<std::uint32_t>(bytes);
  const auto speed = static_cast<std::uint32_t>(rate);
  std::string head;
  const auto put = [&head](std::uint32_t number, int count) {
    for (int i = 0; i < count; ++i) head += static_cast<char>(number >> (8 * i));
  };
  head += "RIFF";
  put(kBehindSize + size, 4);
  head += "WAVEfmt ";
  put(16, 4);
  put(kPlain, 2);
  put(width, 2);
  put(speed, 4);
  put(speed * width * kSample, 4);
  put(width * kSample, 2);
  put(kBits, 2);
  head += "data";
  put(size, 4);
  return head;
}

bool WavFile::WriteAudioClipToFile(const Clip& clip, const std::string& path) {
  std::vector<float> heard(static_cast<std::size_t>(clip.SampleCount()) * clip.Channels());
  clip.Read(0, clip.SampleCount(), heard.data());
  std::string file = Head(clip.Channels(), clip.Rate(), heard.size() * sizeof(std::int16_t));
  for (const float value : heard) {
    const std::int16_t sample = ToSample(value);
    file += static_cast<char>(sample);
    file += static_cast<char>(sample >> 8);
  }
  return Files::WritePath(path, file);
}

}  // namespace skip
