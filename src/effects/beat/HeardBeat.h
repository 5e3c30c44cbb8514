#pragma once

#include "analysis/EventProvider.h"
#include "engine/core/Prototype.h"
#include "engine/render/Material.h"

namespace skip {

class BPMLineCreat;

// What the lake takes from a player's own song, of which no table knows anything:
// it is listened to while it plays. Beside each of them stands an EventProvider.

// Lets beat lines lie ahead, wherever a note falls on the beat.
class HeardBeat : public Component {
 public:
  void OnStarted() override;

 private:
  void Lay(float frame);
  Ref<BPMLineCreat> lines;
  const MusicAnalysis* song = nullptr;  // that speaks at the moment
};

// Lanterns light up with the beat, as far as the song is loud, and drops fall on the
// water where something glitters in it.
class HeardLake : public Component {
 public:
  MaterialRef lanterns;
  Template drop;

  void OnStarted() override;
  void OnDisabled() override;

 private:
  void Drop();
  const MusicAnalysis* song = nullptr;
  float loudest = 0;   // of its tide
  float strength = 0;  // of it at this moment, 0 to 1
  double lastDrop = 0;
};

}  // namespace skip
