#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace skip {

// The sounds that belong to notes. They are heard with the music, as late or early as the
// player's delay wants it, and rest with the song.
class NoteSounds {
 public:
  void Add(std::string_view name, double second, float volume = 1);  // by the song's clock
  void Play();  // those that are due; while the song plays
  void Clear() { waiting.clear(); }

 private:
  struct Waiting {
    std::string name;
    double second;
    float volume;
  };
  std::vector<Waiting> waiting;
};

}  // namespace skip
