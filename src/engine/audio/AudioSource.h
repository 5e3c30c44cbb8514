#pragma once

#include "engine/audio/Clip.h"
#include "engine/core/Component.h"

namespace skip {

// One voice that can be steered while it plays. Volume 0 does not stop it.
class AudioSource : public Component {
 public:
  ClipRef clip;
  float volume = 1;
  float pitch = 1;  // rate and tone together
  bool loop = false;
  // Whenever its object is switched on.
  bool playOnStart = false;
  bool music = false;  // not one of the effects, which the player may switch off
  bool aloud = false;  // heard while the others are hushed

  // From this second of the clip; a negative one waits that long in silence first.
  void Play(float fromSecond = 0);
  // For music that the game keeps time with: it counts as playing since the
  // beginning of this frame, and what a sound card is late by is left out.
  void PlayInTime(float fromSecond);
  void Stop();
  bool IsPlaying() const;
  float Position() const;  // seconds, what is heard now; 0 while it does not play
  // A copy of `sound` over whatever plays, at a share of the source's volume.
  // It follows that volume, and rings out when the source is gone. It can wait in
  // silence first, for less than a frame if need be.
  void PlayOnce(const ClipRef& sound, float scale = 1, float wait = 0);

  void OnEnabled() override;
  void OnDisabled() override;  // what cannot be seen is not heard

 private:
  friend class Audio;
  int voice = 0;
};

// The ear of the loaded scenes. Effects play from sources beside it, so where
// it is missing there are none.
class AudioListener : public Component {};

}  // namespace skip
