#pragma once

#include <cstddef>
#include <string>

namespace skip {

class Clip;

// Writes sounds as WAV files. Clip::Decode reads them, and most others.
class WavFile {
 public:
  static constexpr int BitDepth = 16;
  static bool WriteAudioClipToFile(const Clip& clip, const std::string& path);
  // The samples alone, for tools that want no head.
  static bool WriteAudioClipToFileForce(const Clip& clip, const std::string& path);
  static std::string GetAudioByteArray(const Clip& clip);
  static float BytesToSample(char first, char second);  // the way back, from -1 to 1
  // What stands before so many bytes of samples, those of all channels in turn.
  static std::string Head(int channels, int rate, std::size_t bytes);
};

}  // namespace skip
