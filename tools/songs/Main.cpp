/*
 * Runs one of four commands, chosen by the first word behind the program's name. Run checks that
 * enough words are there, hands them to the builders and returns the exit code. A wrong call
 * prints the usage, and an exception from any step ends up in main as a message and exit code 1.
 */
#include <cstdio>
#include <exception>
#include <fstream>
#include <string>
#include <vector>

#include "Report.h"
#include "SongBuild.h"
#include "SongReader.h"
#include "SongTable.h"
#include "SoundBuild.h"

using namespace skip::songs;

namespace {

constexpr const char* usage =
    "songs song SONG PACKAGE SOUNDFONT ORCHESTRA...        plays a song into the package\n"
    "songs sound SCORE TARGET SONG|- SOUNDFONT ORCHESTRA... plays a sound, in the key of a song\n"
    "songs table TABLE STAMP SONG...                       holds the song table against them\n"
    "songs report PACKAGE SONG...                          measures the finished songs\n";

// What the instruments are told: where the samples are, if they are wanted, and the
// length of a quarter note, for the echo.
Orchestra MakeOrchestra(const std::vector<std::string>& words, size_t soundfont, double tempo,
                        bool samples) {
  // The words behind the soundfont are the orchestra files, so `soundfont` is an index into
  // `words`. Csound encloses the text of a macro in # signs. A tempo of 120 makes BEAT 60 / 120 =
  // 0.5 s.
  return {{words.begin() + soundfont + 1, words.end()},
          (samples ? "#define SOUNDFONT #" + words[soundfont] + "#\n" : "") + "#define BEAT #" +
              std::to_string(60 / tempo) + "#\n"};
}

std::vector<SongBuild> ReadSongs(const std::vector<std::string>& words, size_t first) {
  return {words.begin() + first, words.end()};
}

int Run(const std::vector<std::string>& words) {
  std::string command = words.empty() ? "" : words[0];
  if (command == "song" && words.size() > 4) {
    SongBuild build(words[1]);
    build.Write(MakeOrchestra(words, 3, build.song.tempo, true), words[2]);
  } else if (command == "sound" && words.size() > 5) {
    // "-" stands for no song and leaves the tonic at C.
    int tonic = words[3] == "-" ? 0 : SongReader(SourceText(words[3])).Read().key.tonic;
    BuildSound(words[1], MakeOrchestra(words, 4, 120, PlaysSamples(words[1], words[5])), tonic,
               words[2]);
  } else if (command == "table" && words.size() > 3) {
    SongTable(words[1]).Check(ReadSongs(words, 3));
    // Written only after Check has returned, so an exception there leaves no new stamp.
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
