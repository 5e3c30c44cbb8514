// Paints a texture of content/lake for the game: lake PAINTING.json OUT.tex
#include <cstdio>
#include <exception>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>

#include "Painting.h"

namespace {
skip::Painting Paint(const std::string& file) {
  std::ifstream stream(file);
  if (!stream) throw std::runtime_error(file + ":1: cannot be read");
  try {
    const auto from = nlohmann::json::parse(stream);
    const std::string what = from.at("paint");
    if (what == "waves") return skip::PaintWaves(from);
    if (what == "hills") return skip::PaintHills(from);
    if (what == "noise") return skip::PaintNoise(from);
    throw std::runtime_error("nobody knows how to paint \"" + what + "\"");
  } catch (const std::exception& error) {
    throw std::runtime_error(file + ":1: " + error.what());
  }
}
}  // namespace

int main(int count, char** words) try {
  if (count != 3) {
    std::fputs("lake PAINTING.json OUT.tex\n", stderr);
    return 2;
  }
  Paint(words[1]).Save(words[2]);
  return 0;
} catch (const std::exception& fault) {
  std::fprintf(stderr, "%s\n", fault.what());
  return 1;
}
