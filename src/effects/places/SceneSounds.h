#pragma once

#include <string>

#include "engine/core/Component.h"

namespace skip {

// What a scene lets one hear, by the names of the game's sounds and music.

// Music that plays while its object is there, from its beginning and on and on.
class SceneMusic : public Component {
 public:
  std::string MusicName;
  bool Preload = true;
  void OnEnabled() override;
};

// A sound whenever its object is shown, and perhaps again and again. Seconds.
class PlaySound : public Component {
 public:
  std::string SoundName;
  int Delay = 0, Repeat = 0;
  void OnCreated() override;
  void OnEnabled() override { PlayIn(Delay); }
  void OnDisabled() override { CancelCalls(); }

 private:
  void PlayIn(int seconds);
};

// A sound that follows what one sees, as far away as that is.
class DelayedSound : public Component {
 public:
  std::string SoundName;
  int Delay = 0;  // seconds
  void Play();
};

}  // namespace skip
