#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace skip {

// Decoded sound. Whoever plays it keeps it alive.
class Clip {
 public:
  std::string name;  // clips are told apart by it
  float Length() const { return rate ? static_cast<float>(SampleCount()) / rate : 0; }  // seconds
  int SampleCount() const { return channels ? static_cast<int>(samples.size()) / channels : 0; }
  int Channels() const { return channels; }
  int Rate() const { return rate; }
  // Interleaved, from -1 to 1.
  void Read(int offset, int count, float* to) const;

  static std::shared_ptr<Clip> FromSamples(std::string name, int channels, int rate,
                                           const std::vector<float>& interleaved);
  // WAV, FLAC, Ogg or MP3; none when it does not decode.
  static std::shared_ptr<Clip> Decode(std::string name, const std::string& path);
  static std::shared_ptr<Clip> Decode(std::string name, const std::uint8_t* data, std::size_t size);

 private:
  friend class Audio;
  std::vector<std::int16_t> samples;
  int channels = 0, rate = 0;
  unsigned buffer = 0;  // of the sound device, made at the first play
};
using ClipRef = std::shared_ptr<Clip>;

// One voice that can be steered while it plays. Volume 0 does not stop it.
class AudioSource : public Component {
 public:
  ClipRef clip;
  float volume = 1;
  float pitch = 1;  // rate and tone together
  bool loop = false;
  bool playOnStart = false;

  // From this second of the clip; a negative one waits that long in silence first.
  void Play(float fromSecond = 0);
  void Stop();
  bool IsPlaying() const;
  float Position() const;  // seconds, what is heard now
  void SetPosition(float second);
  // A copy of `sound` over whatever plays, at a share of the source's volume.
  void PlayOnce(const ClipRef& sound, float scale = 1);

  void OnStarted() override;
  void OnDestroyed() override;

 private:
  friend class Audio;
  int voice = -1;
};

// The ear: where it is missing in the loaded scenes, effects are silent.
class AudioListener : public Component {};

// The sound device. In virtual time it mixes exactly the frame's samples, so a
// sound asked for in a frame is in the mix of that frame.
class Audio {
 public:
  explicit Audio(bool device, bool virtualTime);
  ~Audio();

  // Apart from all other volumes; 0 while the game is hidden by something else.
  void SetMasterVolume(float volume);
  float MasterVolume() const;
  void SetPaused(bool paused);
  bool HasDevice() const;

  // Decodes away from the main thread; answers once on it, with none on failure.
  void Load(const std::string& name, const std::string& path, std::function<void(ClipRef)> done);

  // The 128 bins of what is playing on this source, from a Blackman-Harris window.
  const std::vector<float>& Spectrum(const AudioSource& source);

  void Step(double elapsed);
  // What was heard since the last call: interleaved stereo, virtual time only.
  std::vector<float> TakeHeard();
  int Rate() const;

 private:
  friend class AudioSource;
  struct State;
  std::unique_ptr<State> state;
};

class Authored;
void ReadAuthored(const Authored& from, ClipRef& to);  // "sounds/Sound_Click"

}  // namespace skip
