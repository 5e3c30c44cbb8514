#include <cstdio>
#include <exception>
#include <string>
#include <vector>

#include "SongBuild.h"

using namespace skip::songs;

int main(int argc, char** argv) {
  std::vector<std::string> words(argv + 1, argv + argc);
  try {
    if (words.size() == 5 && words[0] == "song") {
      SongBuild(words[1]).Write(words[2], words[3], words[4]);
      return 0;
    }
    std::fprintf(stderr, "songs song SONG ORCHESTRA SOUNDFONT PACKAGE\n");
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
  }
  return 1;
}
