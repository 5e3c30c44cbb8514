#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Harmony.h"

// A song as its source text says it, before anything is worked out. Lengths and
// places are in quarter notes unless they say otherwise.
namespace skip::songs {

// One instrument with its place in the mix.
struct Track {
  std::string name;
  std::string instrument;
  int low = 60;         // the first degree lies at or above this pitch
  double level = 0;     // dB
  double pan = 0;       // -100 left, 100 right
  double room = 20;     // % into the album's hall
  double echo = 0;      // % into the echo
  double duck = 0;      // % that a pumping track pushes this one down
  double cut = 20000;   // Hz, everything above is rolled off
  double loose = 0;     // ms that its notes may stray; never those with a stone
  double strum = 0;     // ms between the notes of a chord
  double length = 100;  // % of the written length that a note sounds
  bool pedal = false;   // notes ring until the chord changes
  bool pumps = false;   // its notes push down the tracks that duck
  bool open = false;    // chords in wide position
  int line = 0;
};

struct Step {
  double at = 0;
  double length = 0;
  std::vector<Tone> tones;  // empty: the whole chord
  double accent = 1;
  int line = 0;
};

// A melody in degrees of the key, a figure in degrees of the chord, or one
// drum's part of a beat.
struct Pattern {
  enum class Kind { Tune, Figure, Drum };
  Kind kind = Kind::Tune;
  double length = 0;
  std::vector<Step> steps;
};

struct ChordSpan {
  double at = 0;
  double length = 0;
  Chord chord;
};

struct Progression {
  double length = 0;
  std::vector<ChordSpan> chords;
};

// "hook x3": what is played, and how often in a row.
struct Turn {
  std::string name;
  int times = 1;
};

struct Ramp {
  double from = 0;
  double to = 0;
};

// What one track (or all drums of a beat) plays in a section.
struct Part {
  std::string track;  // "beat" for the drums
  std::vector<Turn> turns;
  Ramp loudness = {0.6, 0.6};
  std::optional<Ramp> cut;
  int octaves = 0;
  double from = 0;
  int line = 0;
};

// A stone that is more than a stone: "wide 5", "star 8:3".
struct Mark {
  std::string word;
  double at = 0;
  bool wholeBar = false;  // the first stone of the bar, wherever it lies
  int line = 0;
};

// Which notes of a section become stones.
struct RoadPart {
  std::vector<std::string> tracks;  // the first ones win where two are too close
  double grid = 0;                  // only notes on multiples of this
  double gap = 0;                   // s between its stones, where it is not the song's
  double hold = 0;                  // notes at least this long become long stones,
  std::string holdEnd;              // which end on the last note of this track
  std::vector<Mark> marks;
  int line = 0;
};

struct Section {
  std::string name;
  double length = 0;
  std::vector<ChordSpan> chords;
  std::optional<Key> key;  // what the tunes count in, where it is not the song's
  int raise = 0;           // half tones that everything moves up
  std::optional<Ramp> tempo;
  std::vector<Part> parts;
  std::optional<RoadPart> road;
  std::optional<RoadPart> hardRoad;
  int line = 0;
};

// How wide and how fast the hand has to move in one of the two charts.
struct RoadFeel {
  double width = 60;  // % of the road that the tune covers
  double hand = 5;    // road units a second
  double gap = 0.25;  // s between two stones at least
};

struct Song {
  std::string source;
  std::string title;
  Key key;
  double tempo = 0;
  int beats = 4;  // the metre: 7/8 has 7 beats of 8
  int unit = 4;
  std::vector<int> groups = {1, 1, 1, 1};  // the beats as they are felt: 2+2+3
  double swing = 50;                       // % of a pair of sixteenths that the first one takes
  std::string preview;                     // the section with which the excerpt starts
  bool loops = false;                      // the end leads into the start without a seam
  RoadFeel road;
  RoadFeel hardRoad;
  std::map<std::string, Progression> progressions;
  std::map<std::string, Pattern> patterns;
  std::map<std::string, std::map<std::string, Pattern>> beatPatterns;  // by drum track
  std::vector<Track> tracks;
  std::vector<Section> sections;

  double BarLength() const { return 4.0 * beats / unit; }
  int Weight(double place) const;  // 3 at the start of a bar, down to 0 between the beats
  int TrackIndex(const std::string& name) const;  // -1: no such track
  bool HasHardRoad() const;
};

}  // namespace skip::songs
