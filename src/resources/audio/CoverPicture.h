#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace skip {

// Makes a cover, as those of the game's own songs, out of any picture: its
// middle, with round corners, as the content of a texture file. Empty when it cannot be
// read. From any thread.
std::string CoverPicture(std::span<const std::uint8_t> picture);
// The same for the sky above a song: wide, and with all corners.
std::string SkyPicture(std::span<const std::uint8_t> picture);

}  // namespace skip
