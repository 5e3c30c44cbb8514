#pragma once

#include <string>

#include "Performance.h"

namespace skip::songs {

// Plays a `.sco` of content/sounds into one sound of the package. `tonic` moves
// those that are tuned to a song; in the score they say [72+$KEY].
//
// A sound has to be heard the moment it is played, so one that begins with
// silence is an error, unless a line "e 3" gives it a length of its own.
void BuildSound(const std::string& score, const Orchestra& orchestra, int tonic,
                const std::string& target);

}  // namespace skip::songs
