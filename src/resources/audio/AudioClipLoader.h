#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/audio/Clip.h"
#include "engine/files/Files.h"
#include "resources/audio/MusicFile.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

// Hands out sounds and music by name. Preload brings them into memory, Load
// gives what is there. Short sounds are there at once; a song is decoded beside
// the game, which would stand still for it otherwise.
class AudioClipLoader : public PlainSingleton<AudioClipLoader> {
 public:
  using Answer = std::function<void(bool found)>;
  // Calls `onLoad` once for each name: with its place in the list, or with -1
  // when nobody has it. For what is there already, before this returns.
  void Preload(const std::vector<std::string>& names, const std::function<void(int)>& onLoad,
               const std::function<void(float)>& onProgress = {});
  void Predown(const std::string& name);  // a song from the server, if it is not here
  // None when it was neither preloaded nor is among the packaged sounds.
  ClipRef Load(const std::string& name);
  // Lets go of everything but the player's own song. What plays goes on.
  void UnloadAll();

  // --- the player's own song: one at a time, by the path of its file, with or without this.
  // Who asked for another one before is not answered any more.
  static constexpr std::string_view FileAddress = "file://";
  static std::string PathOf(const std::string& address);  // with or without it
  void PreLoadDIY(const std::string& audioPath, Answer answer);
  void SetDIYAudio(ClipRef clip, const std::string& audioPath);  // decoded by somebody else
  ClipRef LoadDIY() const { return ownSong.clip; }
  std::string_view WhyNoDIY() const { return ownSong.fault; }  // the key of a text

 private:
  void LoadOne(const std::string& name, Answer answer,
               const std::function<void(float)>& onProgress);
  void Unpack(const std::string& name, const Bytes& bundle);
  void Arrived(const std::string& name, const ClipRef& clip);
  void TrimMusic();
  void ArrivedDIY(const std::string& audioPath, const MusicFile& file);

  std::map<std::string, ClipRef> clipCache;  // none: looked for in vain
  std::map<std::string, std::vector<Answer>> waiting;
  std::vector<std::string> musicNames;  // in the cache, the oldest first
  struct OwnSong {
    std::string path;
    ClipRef clip;  // none: it is on its way
    std::vector<Answer> waiting;
    std::string_view fault = {};  // of the last one, where there is none
  } ownSong;
};

}  // namespace skip
