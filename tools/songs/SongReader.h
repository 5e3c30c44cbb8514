#pragma once

#include <string>

#include "Bars.h"
#include "Song.h"
#include "SourceText.h"

namespace skip::songs {

// Reads a `.song` text. content/songs/README.md explains the format to those
// who write one; what cannot be understood is a SourceError.
class SongReader {
 public:
  explicit SongReader(const SourceText& text) : text(text) {}

  Song Read();

 private:
  // The words of one line, taken from the front.
  struct Words {
    const SourceText& text;
    const SourceLine& line;
    size_t next = 0;

    bool Done() const { return next >= line.words.size(); }
    const std::string& Peek() const;
    std::string Take(const std::string& what);
    double TakeNumber(const std::string& what);
    [[noreturn]] void Fail(const std::string& reason) const { text.Fail(line.number, reason); }
  };

  void ReadHeader(Words& words);
  void ReadMetre(Words& words);
  void ReadTrack(Words& words);
  void ReadFeel(Words& words, RoadFeel& feel);
  void ReadProgression(Words& words);
  void ReadPattern(Words& words, Pattern::Kind kind);
  void ReadBeat(Words& words);
  void ReadSection(Words& words);
  void ReadPart(Words& words, Section& section);
  bool ReadModifier(Words& words, Part& part);
  RoadPart ReadRoad(Words& words, const Section& section);
  Mark ReadMark(Words& words);
  double ReadPlace(Words& words, const std::string& place, bool& wholeBar);
  Pattern MakePattern(const Bars& bars, Pattern::Kind kind);
  Key TakeKey(Words& words);
  void RequireComplete();

  // The indented lines below the current one.
  template <class Visit>
  void ForBlock(Visit visit);

  const SourceText& text;
  size_t at = 0;
  Song song;
};

}  // namespace skip::songs
