#pragma once

#include <cstddef>
#include <string>

namespace skip {

class Clip;

// Writes sounds as WAV files of 16 bits a sample. Clip::Decode reads them, and most others.
class WavFile {
 public:
  static bool WriteAudioClipToFile(const Clip& clip, const std::string& path);
  // What stands before so many bytes of samples, those of all channels in turn.
  static std::string Head(int channels, int rate, std::size_t bytes);
};

}  // namespace skip
