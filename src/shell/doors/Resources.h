#pragma once

#include <functional>
#include <string>
#include <vector>

#include "shell/core/Door.h"

namespace skip {

// What the start-up asks of the server of resources.
struct ResourceUpdate {
  std::string remoteUrl;  // empty: what the game has brought along is all there is
  std::vector<std::string> groups;
  int maxTaskCount = 5;
  bool checkUpdate = true;
};

// What the hub and the start-up ask of the room that keeps music, sounds,
// tables and downloads. An empty room is silent and has nothing to fetch.
class Resources {
 public:
  virtual ~Resources() = default;

  // --- start-up, in this order
  virtual void ApplySoundSwitches(bool music, bool sound) { static_cast<void>(music || sound); }
  // `finished` is called once, whatever the network does.
  virtual void BeginUpdate(const ResourceUpdate& update, std::function<void()> finished) {
    static_cast<void>(update);
    finished();
  }
  virtual void SetHitSoundVolume(float volume) { static_cast<void>(volume); }

  // --- music; the names are those of the song rows
  virtual void PlayMusic(const std::string& file, bool loop, float startTime) {
    static_cast<void>(file), static_cast<void>(loop), static_cast<void>(startTime);
  }
  virtual void StopMusic() {}
  virtual void SetMusicSpeed(float speed) { static_cast<void>(speed); }

  // Plays once the sound is loaded, at once if it is, after so many seconds of silence;
  // then calls `onPlay`.
  virtual void PlaySound(const std::string& name, std::function<void()> onPlay, float volume,
                         float wait) {
    static_cast<void>(name), static_cast<void>(volume), static_cast<void>(wait);
    if (onPlay) onPlay();
  }

  virtual void StopDownloads() {}
};

inline Resources& resources() { return Door<Resources>::Open(); }

}  // namespace skip
