// Turns the drawings of content/art into what the game loads.
//   art draw PICTURE.svg FAMILY.svg OUT.picture
//   art texture PICTURE.svg FAMILY.svg OUT.tex
//   art png PICTURE.svg FAMILY.svg OUT.png
//   art pack FOLDER A.picture … -- B.picture …      each group has pages of its own
//   art sheet OUT.png DRAWN-FOLDER TEXTURE-FOLDER
#include <cstdio>
#include <exception>
#include <string>
#include <vector>

#include "Atlas.h"
#include "Drawing.h"
#include "Sheet.h"

int main(int count, char** words) try {
  std::vector<std::string> arguments(words + 1, words + count);
  std::string task = arguments.empty() ? "" : arguments[0];
  if (task == "draw" && arguments.size() == 4) {
    skip::Draw(arguments[1], arguments[2]).Save(arguments[3]);
  } else if (task == "texture" && arguments.size() == 4) {
    const skip::Picture picture = skip::Draw(arguments[1], arguments[2]);
    skip::SaveTexture(arguments[3], picture.width, picture.height, picture.pixels);
  } else if (task == "png" && arguments.size() == 4) {
    skip::SavePng(arguments[3], skip::Draw(arguments[1], arguments[2]));
  } else if (task == "pack" && arguments.size() > 2) {
    std::vector<std::vector<std::filesystem::path>> groups(1);
    for (size_t i = 2; i < arguments.size(); ++i)
      if (arguments[i] == "--")
        groups.emplace_back();
      else
        groups.back().push_back(arguments[i]);
    skip::WriteAtlas(arguments[1], groups);
  } else if (task == "sheet" && arguments.size() == 4) {
    skip::WriteSheet(arguments[1], arguments[2], arguments[3]);
  } else {
    std::fputs(
        "art draw PICTURE.svg FAMILY.svg OUT.picture | art texture PICTURE.svg FAMILY.svg OUT.tex "
        "| "
        "art png PICTURE.svg FAMILY.svg OUT.png | art pack FOLDER PICTURE … | "
        "art sheet OUT.png DRAWN-FOLDER TEXTURE-FOLDER\n",
        stderr);
    return 2;
  }
  return 0;
} catch (const std::exception& fault) {
  std::fprintf(stderr, "%s\n", fault.what());
  return 1;
}
