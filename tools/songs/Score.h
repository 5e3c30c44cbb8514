#pragma once

#include <string>

#include "Arrangement.h"
#include "Song.h"

namespace skip::songs {

// The arrangement in Csound's words: the mixing desk first, then every note as
//   i "Instrument" start length track pitch loudness slideFrom
// where half a track more says that the note has a stone.
std::string ScoreText(const Song& song, const Arrangement& arrangement, double seconds);

// What the orchestra is told about the song: where the samples are, the key for
// tuned effects, the length of a quarter note for the echo.
std::string Definitions(const std::string& soundfont, int tonic, double tempo);

}  // namespace skip::songs
