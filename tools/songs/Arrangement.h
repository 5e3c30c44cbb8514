#pragma once

#include <vector>

#include "Song.h"

namespace skip::songs {

// A note that will be heard. Times are seconds from the start of the recording.
struct Note {
  int track = 0;
  int section = 0;
  double start = 0;
  double length = 0;
  double place = 0;    // quarter notes from the start of the section
  double written = 0;  // its written length in quarter notes
  int pitch = 60;
  int slideFrom = 60;   // the pitch before, for instruments that glide
  double loudness = 0;  // 0 to 1
  double height = 0;    // -1 to 1 within its pattern: where the road puts it
  bool accent = false;
  bool stone = false;
  int line = 0;
};

// A track's filter on its way from one frequency to another.
struct Sweep {
  int track;
  double start;
  double length;
  Ramp cut;
};

// The song worked out: every section's parts as notes in time.
class Arrangement {
 public:
  explicit Arrangement(const Song& song);

  // When a place (in quarter notes) of a section sounds.
  double Seconds(size_t section, double place) const;

  const ChordSpan& ChordAt(size_t section, double place) const;

  // Where the sections start; one more entry for the end of the last.
  std::vector<double> starts;
  std::vector<Note> notes;
  std::vector<Sweep> sweeps;

 private:
  void PlayPart(size_t section, const Part& part);
  void PlayPattern(size_t section, const Part& part, int track, const Pattern& pattern, double at);
  void PlayStep(size_t section, const Part& part, int track, const Pattern& pattern,
                const Step& step);
  std::vector<int> Pitches(size_t section, const Part& part, const Track& track,
                           const Pattern& pattern, const Step& step, const ChordSpan& chord);
  double Loudness(const Part& part, const Section& section, const Step& step);
  Key KeyOf(const Section& section) const;
  double Chance();  // -1 to 1, the same in every build

  const Song& song;
  std::vector<std::vector<int>> hands;  // the last chord of each track
  std::vector<Note> previous;           // the last note of each track
  unsigned seed = 1;
};

}  // namespace skip::songs
