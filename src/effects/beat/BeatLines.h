#pragma once

#include "engine/core/Prototype.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/SongEffects.h"

namespace skip {

// Lays a line of light across the water for every beat, where the pebble will
// be by then; every eighth is a larger one. Before the song they are laid out
// one a frame, while it plays they keep some seconds ahead of it.
class BPMLineCreat : public BeatLines {
 public:
  Template BPMLine, LRLine;  // the larger and the usual one

  void CreatStartLine(float songTime) override;
  void GoBackTo(float songTime) override;
  void DalyOne();
  // One of a song whose beat no table knows.
  void LayAt(float songTime);

  void OnCreated() override;
  void OnFrame() override;

 private:
  void Lay(bool setsClock);
  void TakeUp();

  float beatInterval = 0;   // seconds; 0: the song has no beat
  float nextLineTime = -1;  // second of the song; none before the first line is asked for
  float lineClock = 0;
  int barCounter = 0;
  float lastHeard = 0;  // second of the last line that was asked for by itself
};

// One of these lines. When the song reaches it, all that lie there pulse.
class BPMLine : public Component {
 public:
  Ref<SpriteRenderer> Sprite;
  Ref<Object> Quan;  // lights at its ends
  float LineTime = 0;

  void Accent(float line);
  void HitBPMLine(bool isAccent);
  void restoration();

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

 private:
  void Pulse(bool isAccent);
  void ShowPulse();

  bool IsHit = false;
  double lastAccentTime = 0;
  float pulseAge = -1, pulseSize = 1;  // seconds; below 0: it rests
};

}  // namespace skip
