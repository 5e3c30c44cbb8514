#pragma once

#include <string>
#include <vector>

namespace skip {

// A moment at which something sets in: a drum, a new note, a word.
struct Onset {
  int index = 0;       // frame
  float strength = 0;  // by how much the music grew louder
  int rank = 0;        // 0 to 5: how far it stands out among its neighbours
  float heardAt = 0;   // seconds, to some milliseconds: the steepest rise shortly before its frame
};

// The parts of what one hears: basses and drums, voices, what glitters, and all together.
enum class Band { Low = 0, Mid = 1, High = 2, All = 3 };
inline constexpr int kBands = 4;

// What is known of one band of frequencies, frame by frame.
struct AnalysisData {
  std::string name;
  std::vector<float> magnitude, magnitudeSmooth;
  std::vector<float> flux;          // how much louder than in the frame before
  std::vector<float> magnitudeAvg;  // the middle between its high and low tides
  std::vector<Onset> onsets;        // in order
  const Onset* GetOnset(int index) const;
};

// Follows one band of a song and finds where notes set in. Whatever it says of
// a frame needs those that come after: onsets stand 20 frames later, their
// ranks 100, the tides when they have turned.
class Analysis {
 public:
  Analysis(int start, int end, std::string name);  // bins of the spectrum, without `end`

  void Init(int totalFrames);
  void Init(AnalysisData known);  // nothing is left to follow
  // First all frames are measured, then followed, both in order. Between the two
  // the music is made as loud as any other.
  void Measure(const std::vector<float>& spectrum, int index);
  void Analyze(int index, float gain);

  // Once all is followed: what grew louder without anything new is no onset, and a long
  // while without one has those of notes that came softly.
  void KeepNotes(const std::vector<float>& news);

  const AnalysisData& Data() const { return data; }
  void SetHeardAt(int onset, float seconds) { data.onsets[onset].heardAt = seconds; }

 private:
  struct Tide {
    int previous = 0, last = 0;  // frames of the two latest turns
  };
  void Smooth(int index);
  void FindOnset(int index);
  void RankOnset(int index);
  void FollowTides(int index);
  void FillAverage(const Tide& turned, const Tide& other);
  float Threshold(int index) const;

  int start, end;
  int totalFrames = 0;
  AnalysisData data;
  Tide low, high;
  int filledFrom = 0, filledTo = 0;
};

}  // namespace skip
