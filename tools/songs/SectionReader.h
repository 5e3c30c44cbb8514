#pragma once

#include "LineWords.h"
#include "Song.h"

namespace skip::songs {

// Reads one section of a song: its chords, who plays what, and the road.
class SectionReader {
 public:
  // `song` has everything that stands above the section.
  SectionReader(const Song& song, LineWords& words);

  void ReadLine(LineWords& words);  // an indented line below the section's own

  Section section;

 private:
  void ReadPart(LineWords& words);
  bool ReadModifier(LineWords& words, Part& part);
  RoadPart ReadRoad(LineWords& words);
  Mark ReadMark(LineWords& words);
  double ReadPlace(LineWords& words, bool& wholeBar);
  double Beats(double count) const { return count * 4 / song.unit; }

  const Song& song;
};

}  // namespace skip::songs
