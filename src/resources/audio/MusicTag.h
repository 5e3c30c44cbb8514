#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace skip {

// What a music file tells of itself, whatever its format. All of it may be empty.
struct MusicTag {
  std::string title, artist, album, year;
  std::vector<std::uint8_t> picture;  // as it lies in the file: JPEG or PNG, as a rule

  // From any thread; the file is only read.
  static MusicTag Read(const std::string& path);
};

}  // namespace skip
