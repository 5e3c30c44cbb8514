#pragma once

#include <string>

#include "Arrangement.h"
#include "Song.h"

namespace skip::songs {

// The arrangement in Csound's words: the mixing desk first, then every note as
//   i "Instrument" start length track pitch loudness slideFrom
// where half a track more says that the note has a stone.
std::string ScoreText(const Song& song, const Arrangement& arrangement, double seconds);

}  // namespace skip::songs
