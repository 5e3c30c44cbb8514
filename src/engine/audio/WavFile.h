#pragma once

#include <cstddef>
#include <string>

namespace skip {

class Clip;

// Writes sounds as WAV files of 16 bits a sample. Clip::Decode reads them, and most others.
class WavFile {
 public:
  static bool WriteAudioClipToFile(const Clip& clip, const std::string& path);
  static std::string FromAudioClip(const Clip& clip);  // the file's content
  // The samples alone, for who knows their form.
  static bool WriteAudioClipToFileForce(const Clip& clip, const std::string& path);
  static std::string GetAudioByteArray(const Clip& clip);
  static float BytesToSample(char first, char second);  // the way back
  // What stands before so many bytes of samples, those of all channels in turn.
  static std::string Head(int channels, int rate, std::size_t bytes);
};

}  // namespace skip
