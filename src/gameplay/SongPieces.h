#pragma once

#include "engine/core/Component.h"

// Small things that templates of a song carry.

namespace skip {

// A burst that goes back to the pool by itself: when its animation has ended,
// or, without one, when all its particles are gone.
class PlayHitEffect : public Component {
 public:
  Ref<Object> Prefect;  // the part that only a perfect landing has; may be none
  void PlayAnim() { ShowPrefect(true); }
  void ResetState() { ShowPrefect(false); }

  void OnFrame() override;

 private:
  void ShowPrefect(bool shown);
};

// Particles that burst when the song asks for weather: at a landing on a note
// with an event.
class QipaoPlay : public Component {
 public:
  void OnStarted() override;

 private:
  void ChangeWeather(int kind);
};

}  // namespace skip
