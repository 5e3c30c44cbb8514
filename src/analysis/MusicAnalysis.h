#pragma once

#include <atomic>
#include <string_view>
#include <vector>

#include "analysis/Analysis.h"
#include "analysis/BeatTracker.h"
#include "analysis/DIYSongData.h"
#include "analysis/MonoReader.h"
#include "analysis/Segmenter.h"
#include "analysis/SpectrumUtil.h"

namespace skip {

// What the game hears in a piece of music: onsets, beats and sections, in
// frames of a thirtieth of a second. It is worked out step by step, so that
// whoever does it may pause or give up between two of them:
//
//   MusicAnalysis song(clip);
//   while (song.Step()) {}
//
// Who listens while the song plays takes StepTo instead.
class MusicAnalysis {
 public:
  static constexpr int frameSpacing = 1470;  // samples
  static constexpr float frameLength = static_cast<float>(frameSpacing) / MonoReader::kRate;
  static float TimeSeconds(int frame) { return frameLength * static_cast<float>(frame); }

  // What it follows: the parts that Band counts, and whatever else somebody wants to know of.
  static std::vector<Analysis> UsualBands();
  static constexpr int kBins = 1023;  // of a spectrum
  static int BinOf(int pitch);        // where a pitch, in hertz, lies in a spectrum
  explicit MusicAnalysis(ClipRef clip, std::vector<Analysis> bands = UsualBands());
  bool calculateTempo = true;  // beats take half of the time

  // Goes on with some seconds of music. False when all is known.
  bool Step();
  float Progress() const { return progress; }  // 0 to 1; from any thread
  // Goes on towards this frame, by some seconds at most, as if the song were as loud as it is
  // played. What it finds lies up to 350 frames behind.
  void StepTo(int frame);

  DIYSongData Data() const;  // once all is known
  // Takes what was heard another day in place of listening. False: that was other music.
  bool Remember(DIYSongData known);

  const Clip& Song() const { return *clip; }
  int TotalFrames() const { return totalFrames; }
  int LastFrame() const { return followed - 1; }  // that is known so far
  const AnalysisData& Heard(Band band) const { return bands[static_cast<int>(band)].Data(); }
  const AnalysisData& All() const { return Heard(Band::All); }
  // None, with a line in the log: it follows no band of that name.
  const AnalysisData* GetAnalysis(std::string_view name) const;
  const BeatTracker& Beats() const { return beats; }
  const Segmenter& Changes() const { return changes; }
  // Beats a minute, as most of them go; 0: it has no beat.
  int Tempo() const { return static_cast<int>(beats.NextBeat(totalFrames).bpm); }

 private:
  void Hear(int from, int to);
  void Follow(int from, int to, double gain);
  double Gain() const;
  void KeepSlices(const float* samples);
  float HeardAt(int frame) const;
  void Finish();

  ClipRef clip;
  MonoReader reader;
  SpectrumUtil spectrum;
  std::vector<Analysis> bands;  // the first ones as Band counts them
  BeatTracker beats;
  Segmenter changes;

  int totalFrames, heard = 0, followed = 0;
  double power = 0;           // of all samples heard
  std::vector<float> news;    // by frame: how much sounds that did not before
  std::vector<float> slices;  // how restless the sound is, many times in a frame
  std::atomic<float> progress{0};
};

}  // namespace skip
