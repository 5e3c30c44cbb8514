#pragma once

#include <sys/types.h>

#include <string>

namespace skip {

// Reads what a Recording doesn't know itself, such as AAC. FFmpeg runs as a program of its own: so
// the game starts without its libraries, and outlives what a damaged file does to them. It gets a
// copy of the file in memory, since it would take a drive that fails for the end of the song.
class Ffmpeg {
 public:
  // Fails when the file is longer than `seconds`, before all of it is read.
  Ffmpeg(const std::string& path, int seconds);
  ~Ffmpeg();  // ends it, wherever it is
  Ffmpeg(const Ffmpeg&) = delete;
  Ffmpeg& operator=(const Ffmpeg&) = delete;

  int Output() const { return output; }        // a WAV file, which comes as it is read
  float ToldLength() const { return length; }  // seconds; 0 when nobody knows
  // Once there is no more to come: whether that was all, and not rather noise.
  bool HasReadAll();

 private:
  int output = -1;
  pid_t process = 0;
  float length = 0;
};

}  // namespace skip
