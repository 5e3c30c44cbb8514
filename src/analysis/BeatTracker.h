#pragma once

#include <array>
#include <vector>

#include "engine/audio/FourierTransform.h"

namespace skip {

struct Beat {
  float length = 0;  // frames
  float bpm = 0;     // a whole number
  int index = 0;     // its frame
};

// Finds the beat of a song as a foot would: it watches where the music grows
// louder, votes for the period that fits, and moves its own beat towards what
// it hears. Where no beat is known, all answers are 0.
class BeatTracker {
 public:
  void Init(float frameLength);        // seconds
  void Init(std::vector<Beat> known);  // from another time
  void TrackBeat(float flux);          // of the next frame
  // After the last frame: beats for the beginning and the end, which it has not heard in time.
  void FillStart();
  void FillEnd();

  const std::vector<Beat>& Beats() const { return beats; }
  // The first beat from this frame on, and the last one before it; else the outermost one.
  Beat NextBeat(int frame) const;
  Beat PrevBeat(int frame) const;
  // 1 on a beat, 2 on half of one, 4 on a quarter, 0 elsewhere and where they are closer than
  // `min`.
  int IsBeat(int frame, float min = 0) const;
  float BeatTimer(float position) const;  // how much of the beat has passed, 0 to 1

  // For a picture of how it came to them: how alike the music is after so many quarters of a
  // frame, and the votes for periods (in these, too) and for tempos.
  const auto& Correlation() const { return correlation; }
  const auto& PeriodVotes() const { return periodHistogram; }
  const auto& TempoVotes() const { return tempoVotes; }

 private:
  // All periods and phases are quarters of a frame.
  static constexpr int kWindow = 310, kLags = 600, kScores = 180, kPhases = 100, kPeriods = 91;

  void AnalyseTempo();
  void Correlate();
  void ScoreLags();
  void FindCandidates();
  void VoteForPeriod();
  void FollowPhase();
  void AddBeat(int frame, float length);
  float TempoOf(float length) const;

  float frameLength = 0;
  int framesTracked = 0;
  float phase = 0;                 // since the last beat
  int beatPeriod = 0;              // 0 and 1: none yet
  std::vector<float> onsetWindow;  // the latest values, the oldest first
  std::vector<Beat> beats;

  // --- of the latest look at the tempo
  FourierTransform transform;
  std::vector<float> snapshot, stretched, spectrum;
  std::array<float, kLags> correlation{};
  std::array<float, kScores> lagScore{};
  std::vector<int> candidateLags;
  int strongestLag = 0, bestScore = 0;

  std::array<float, kPeriods> periodHistogram{};
  std::array<int, 200> tempoVotes{};
};

}  // namespace skip
