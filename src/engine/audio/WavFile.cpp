/*
 * Turns clips into 16-bit WAV data and writes it to disk. The samples are converted first, because
 * the head that goes before them states their size in bytes.
 */
#include "engine/audio/WavFile.h"

#include <cstdint>
#include <vector>

#include "engine/audio/Clip.h"
#include "engine/audio/Sample.h"
#include "engine/files/Files.h"

namespace skip {

std::string WavFile::Head(int channels, int rate, std::size_t bytes) {
  // 36 bytes stand between the size field and the samples: 4 for WAVE, 24 for the format block
  // with its name and size, 8 for the name and size of the data.
  constexpr std::uint32_t kBehindSize = 36, kPlain = 1, kSample = BitDepth / 8;
  const auto width = static_cast<std::uint32_t>(channels), size = static_cast<std::uint32_t>(bytes);
  const auto speed = static_cast<std::uint32_t>(rate);
  std::string head;
  const auto put = [&head](std::uint32_t number, int count) {
    // Lowest byte first, as WAV wants it: 44100, which is AC44 in hexadecimal, becomes 44 AC.
    for (int i = 0; i < count; ++i) head += static_cast<char>(number >> (8 * i));
  };
  head += "RIFF";
  put(kBehindSize + size, 4);
  head += "WAVEfmt ";
  put(16, 4);
  put(kPlain, 2);
  put(width, 2);
  put(speed, 4);
  // Bytes per second, then bytes per frame: 176400 and 4 for stereo at 44100.
  put(speed * width * kSample, 4);
  put(width * kSample, 2);
  put(BitDepth, 2);
  head += "data";
  put(size, 4);
  return head;
}

std::string WavFile::GetAudioByteArray(const Clip& clip) {
  std::vector<float> heard(static_cast<std::size_t>(clip.SampleCount()) * clip.Channels());
  clip.Read(0, clip.SampleCount(), heard.data());
  std::string bytes;
  for (const float value : heard) {
    const std::int16_t sample = ToSample(value);
    bytes += static_cast<char>(sample);
    bytes += static_cast<char>(sample >> 8);
  }
  return bytes;
}

float WavFile::BytesToSample(char first, char second) {
  // Only the high byte carries the sign: FF FF gives -256 + 255 = -1, before the division.
  return static_cast<float>(static_cast<std::int8_t>(second) * 256 +
                            static_cast<std::uint8_t>(first)) /
         32768;
}

bool WavFile::WriteAudioClipToFile(const Clip& clip, const std::string& path) {
  const std::string samples = GetAudioByteArray(clip);
  return Files::WritePath(path, Head(clip.Channels(), clip.Rate(), samples.size()) + samples);
}
bool WavFile::WriteAudioClipToFileForce(const Clip& clip, const std::string& path) {
  return Files::WritePath(path, GetAudioByteArray(clip));
}

}  // namespace skip
