// Paints a texture of content/places for the game: lake PAINTING.json OUT.tex
#include <cstdio>
#include <exception>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>

#include "Painting.h"

namespace {
// Parses the file and hands the whole of it to the painter named under "paint". Errors from
// parsing, from missing keys and from the painter itself all leave with the file's name in front.
skip::Painting Paint(const std::string& file) {
  std::ifstream stream(file);
  if (!stream) throw std::runtime_error(file + ":1: cannot be read");
  try {
    const auto from = nlohmann::json::parse(stream);
    // A new painter needs its entry here besides its declaration in Painting.h.
    static const std::map<std::string, skip::Painting (*)(const nlohmann::json&)> painters = {
        {"waves", skip::PaintWaves}, {"hills", skip::PaintHills},
        {"noise", skip::PaintNoise}, {"houses", skip::PaintHouses},
        {"town", skip::PaintTown},   {"cumulus", skip::PaintCumulus},
        {"heaps", skip::PaintHeaps}, {"balloon", skip::PaintBalloon},
        {"ice", skip::PaintIce},     {"pines", skip::PaintPines}};
    const std::string what = from.at("paint");
    if (const auto painter = painters.find(what); painter != painters.end())
      return painter->second(from);
    // Caught just below, where it gets the file's name.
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
  // The output is opened only after painting has succeeded, so a failed painting leaves an older
  // one untouched.
  Paint(words[1]).Save(words[2]);
  return 0;
} catch (const std::exception& fault) {
  std::fprintf(stderr, "%s\n", fault.what());
  return 1;
}
