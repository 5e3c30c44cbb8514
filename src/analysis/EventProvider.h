#pragma once

#include <vector>

#include "analysis/Analysis.h"
#include "analysis/BeatTracker.h"
#include "analysis/Segmenter.h"
#include "engine/core/Component.h"
#include "engine/core/Listeners.h"

namespace skip {

class MusicAnalysis;

// Tells what happens in a song that was listened to (Cadencer) while it plays,
// or some frames before it sounds, for those who need a run-up.
class EventProvider : public Component {
 public:
  Listeners<const MusicAnalysis&> onNewSong;
  Listeners<int, int> onFrameChanged;  // and up to which one the song is known
  Listeners<Band, const Onset&> onOnset;
  Listeners<const Beat&> onBeat;
  Listeners<const Beat&, int> onSubBeat;     // 0 to 3: its quarters
  Listeners<const SectionChange&> onChange;  // into another section
  Listeners<> onSongEnded;
  // In each frame of the game: frame of the song, share of it that has passed, frames in a
  // beat, and share of that.
  Listeners<int, float, float, float> timingUpdate;

  // All that are on now.
  static std::vector<Ref<EventProvider>>& eventProviders();
  // The song has come to `position` frames; those up to `told` were heard before, -1: none.
  // It is known as far ahead as `furthest`.
  void Follow(const MusicAnalysis& song, float position, int told, int furthest);

  // --- authored
  int targetOffset = 0;  // frames ahead

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Reset(const MusicAnalysis& song);
  void DispatchFrame(const MusicAnalysis& song, int frame);
  void DispatchSubBeats(const MusicAnalysis& song, float position);
  bool knowsSong = false;
  int offset = 0;  // on its way to the target
  int lastFrame = 0;
  float lastBeatTime = 0;
};

}  // namespace skip
