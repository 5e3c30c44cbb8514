#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace skip {

// What an MP3 file tells of its music. All of it may be empty.
struct Id3Tag {
  std::string title, artist, album, year;
  std::string band;                   // whose album it is, where many play on it
  std::vector<std::uint8_t> picture;  // JPEG or PNG
};

class Id3TagReader {
 public:
  // `file` may be any file; only its beginning is looked at.
  static Id3Tag ReadMp3(std::span<const std::uint8_t> file);
};

}  // namespace skip
