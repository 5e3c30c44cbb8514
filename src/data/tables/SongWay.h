#pragma once

#include <string>

#include "data/tables/SongData.h"
#include "shell/util/Numbers.h"

namespace skip {

// The ways to play a song, by the word under which each keeps its best results. The usual
// road has none.
namespace SongWay {
inline constexpr std::string_view kHard = "Hard", kCups = "Cups";

inline Saved<std::string> Last(const SongData& song) {
  return Saved<std::string>(NumberText(song.SongId) + "_LastWay", "");
}
}  // namespace SongWay

}  // namespace skip
