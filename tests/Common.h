#pragma once

#include <string>

namespace skip {

// Where a file or folder lies that the game is authored with, straight from the sources.
std::string ContentPath(const std::string& name);

}  // namespace skip
