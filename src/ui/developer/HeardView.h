#pragma once

#include <array>
#include <vector>

#include "analysis/Analysis.h"
#include "engine/ui/Graphic.h"

namespace skip {

class Cadencer;

// Draws what the game hears in the song that is played, ten seconds ahead: from the
// basses at the bottom to all together at the top how loud it is, with a stroke where
// a note sets in, taller the further it stands out. Beats run through all four, with
// fainter lines between them, and where a section begins a bright one does. Lines follow its
// smoothed loudness, its tide, and how much it grows. On top lie the votes for the beat, above
// them tempo and spectrum of the moment. The developer's word "heard" shows it, and
// "onsets" without the beat, which takes half the time of all that. "pitches 300.900" adds a
// row on top for what lies between these two, in hertz: does a melody stand out there?
class HeardView : public Graphic {
 public:
  static void Toggle(bool withBeat);
  static void ShowPitches(const std::vector<int>& ends);
  void OnStarted() override;
  void OnFrame() override;

 protected:
  void Build(UiMesh& mesh) override;

 private:
  void Hear();
  std::vector<const AnalysisData*> Rows() const;  // from below
  void DrawBand(UiMesh& mesh, const Box& place, const AnalysisData& heard, float most) const;
  void DrawMarks(UiMesh& mesh, const Box& all) const;
  int First() const;  // frame at the left edge

  Ref<Cadencer> cadencer;
  bool hasOwn = false;                      // a row for certain pitches
  std::array<float, kBands + 1> loudest{};  // of a row so far
};

}  // namespace skip
