#pragma once
#include <filesystem>

#include "Picture.h"

namespace skip {

// Draws one SVG picture at its own size. `family` is the file with the colours, shapes
// and looks that all pictures of the game share; every picture may use them by name.
Picture Draw(const std::filesystem::path& file, const std::filesystem::path& family);
// For programs that read no other pictures, such as the desktop.
void SavePng(const std::filesystem::path& file, Picture picture);

}  // namespace skip
