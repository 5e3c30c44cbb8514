#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/audio/Clip.h"

namespace skip {

// The sound device. In virtual time it mixes exactly the frame's samples, so a
// sound asked for in a frame is in the mix of that frame. Without a device
// there is silence, and all positions run on.
class Audio {
 public:
  explicit Audio(bool device, bool virtualTime);
  ~Audio();

  // Apart from all other volumes; 0 while the game is hidden by something else.
  void SetMasterVolume(float volume);
  // Of every source that is no music.
  void SetEffectsVolume(float volume);
  // All but the sources that are "aloud" play on in silence.
  void SetHushed(bool hushed);
  bool IsHushed() const;
  // The mixer stands still: every position waits.
  void SetPaused(bool paused);
  // False while no sound card is open, for want of one or of an answer from its server; the game
  // tells the player once.
  bool HasDevice() const;

  // Decodes away from the main thread; answers once on it, in a later frame, with none on failure.
  void Load(const std::string& name, const std::string& path, std::function<void(ClipRef)> done);
  void Load(std::function<ClipRef()> decode, std::function<void(ClipRef)> done);
  // A sound of the package, "sounds/Sound_Click", decoded once for all who hold it. None when
  // missing.
  ClipRef Packaged(const std::string& name);

  // The 128 bins of what is playing on this source, from a Blackman-Harris
  // window over its first channel. Empty while it is silent or stopped.
  const std::vector<float>& Spectrum(const AudioSource& source);

  void BeginFrame();  // the moment that the game's clock shows in this frame
  void Step(double elapsed);
  // What was heard since the last call: interleaved stereo, virtual time only.
  std::vector<float> TakeHeard();
  // Keeps what is heard for TakeHeard. Off at first, because it grows with every frame.
  void KeepHeard(bool keep);
  int Rate() const;

 private:
  friend class AudioSource;
  void Play(AudioSource& source, float fromSecond, bool inTime);
  void Stop(AudioSource& source);
  bool IsPlaying(const AudioSource& source) const;
  float Position(const AudioSource& source) const;
  void PlayOnce(AudioSource& source, const ClipRef& sound, float scale, float wait);

  struct State;
  std::unique_ptr<State> state;
};

class Authored;
void ReadAuthored(const Authored& from, ClipRef& to);  // "sounds/Sound_Click"

}  // namespace skip
