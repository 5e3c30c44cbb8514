#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace skip {

// What a music file tells beside the texts that a Clip knows. It may be empty.
struct Id3Tag {
  std::string band;                   // whose album it is, where many play on it
  std::vector<std::uint8_t> picture;  // JPEG or PNG
};

// `file` may be any file; only its beginning is looked at.
class Id3TagReader {
 public:
  static Id3Tag ReadMp3(std::span<const std::uint8_t> file);
  static Id3Tag ReadFlac(std::span<const std::uint8_t> file);  // the picture alone
};

}  // namespace skip
