#pragma once

#include <string>

#include "Bars.h"
#include "LineWords.h"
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
  void ReadHeader(LineWords& words);
  void ReadMetre(LineWords& words);
  void ReadFeel(LineWords& words, RoadFeel& feel);
  void ReadTrack(LineWords& words);
  void ReadProgression(LineWords& words);
  void ReadPattern(LineWords& words, Pattern::Kind kind);
  Step MakeStep(const Cell& cell, Pattern::Kind kind) const;
  void ReadBeat(LineWords& words);
  void ReadDrum(LineWords& words, std::map<std::string, Pattern>& drums);
  void ReadSection(LineWords& words);
  void RequireComplete() const;

  // The indented lines below the current one.
  template <class Visit>
  void ForBlock(Visit visit);

  const SourceText& text;
  size_t at = 0;
  Song song;
};

}  // namespace skip::songs
