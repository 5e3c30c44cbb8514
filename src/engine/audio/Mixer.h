#pragma once

#include <chrono>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "engine/audio/Clip.h"

namespace skip {

// Mixes all playing voices into a stream of samples. It has no clock of its
// own: whoever wants sound asks for the next piece, be it the sound card's
// thread or a frame in virtual time. Both hear the same, sample for sample.
class Mixer {
 public:
  static constexpr int kRate = 48000;

  // For a sound card, positions run on between the pieces that it fetches.
  explicit Mixer(bool forSoundCard);
  ~Mixer();

  struct Settings {
    float volume = 1, pitch = 1;
    bool loop = false;
    bool operator==(const Settings&) const = default;
  };
  // The number names the voice from then on; 0: there is nothing to play. A
  // negative second plays silence for that long first. With a moment, the voice
  // counts as playing since then, and what a sound card is late by is left out.
  // A card is always late by the same time, so all that is played in one moment
  // is heard in one moment.
  using Time = std::chrono::steady_clock::time_point;
  int Play(const ClipRef& clip, double fromSecond, const Settings& settings,
           std::optional<Time> since = {}, Time now = std::chrono::steady_clock::now());
  void Stop(int voice);  // it fades away quickly
  void Change(int voice, const Settings& settings);
  bool IsPlaying(int voice) const;
  // Seconds into the clip of what is due now; below 0 while it waits; 0 when it has ended.
  double Position(int voice, Time now = std::chrono::steady_clock::now()) const;

  void SetVolume(float volume);
  // Everything stands still, and nothing is heard.
  void SetPaused(bool paused);

  // The next samples, interleaved stereo. From any thread.
  void Mix(float* to, int frames, Time now = std::chrono::steady_clock::now());
  // In each frame beside a sound card: while it fetches nothing, because it is closed, asleep or
  // its server stuck, all runs on unheard.
  void RunOn(Time now = std::chrono::steady_clock::now());
  // Lets go of what has ended, on the main thread, because clips are large.
  void Collect();

 private:
  struct Voice;
  Voice* Find(int voice) const;
  void Pass(Time now);
  void Fill(float* to, int frames, Time now);
  void PlaceDue(Time now);
  void BeginCard(int frames, Time now);
  void RenderVoices(float* to, int frames);
  void SmoothJump(float* to, int frames);

  mutable std::mutex mutex;
  std::vector<std::unique_ptr<Voice>> voices;
  std::vector<std::int16_t> samples;  // of a clip, while they are mixed
  int nextNumber = 1;
  bool forSoundCard, paused = false;
  bool jumped = false;   // into silence, or out of it
  float last[2] = {};    // of the piece before
  bool unheard = false;  // that piece
  float volume = 1, heardVolume = 1;
  double pieceSeconds = 0;  // length of the last piece
  Time fetched = std::chrono::steady_clock::now();
};

}  // namespace skip
