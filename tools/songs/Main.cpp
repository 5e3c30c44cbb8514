#include <cstdio>
#include <exception>
#include <fstream>
#include <string>
#include <vector>

#include "Report.h"
#include "SongBuild.h"
#include "SongTable.h"

using namespace skip::songs;

namespace {

constexpr const char* usage =
    "songs song SONG ORCHESTRA SOUNDFONT PACKAGE   plays a song into the package\n"
    "songs table TABLE STAMP SONG...               holds the song table against the songs\n"
    "songs report PACKAGE SONG...                  measures the finished songs\n";

std::vector<SongBuild> ReadSongs(const std::vector<std::string>& words, size_t first) {
  return {words.begin() + first, words.end()};
}

int Run(const std::vector<std::string>& words) {
  std::string command = words.empty() ? "" : words[0];
  if (command == "song" && words.size() == 5) {
    SongBuild(words[1]).Write(words[2], words[3], words[4]);
  } else if (command == "table" && words.size() > 3) {
    SongTable(words[1]).Check(ReadSongs(words, 3));
    std::ofstream(words[2]) << "checked\n";
  } else if (command == "report" && words.size() > 2) {
    return PrintReport(ReadSongs(words, 2), words[1]) ? 0 : 1;
  } else {
    std::fputs(usage, stderr);
    return 1;
  }
  return 0;
}

}  // namespace

int main(int argc, char** argv) {
  try {
    return Run({argv + 1, argv + argc});
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
