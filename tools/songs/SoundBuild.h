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

// Whether a score asks for one of the instruments that stand beside the album's
// orchestra in sampled.orc.
bool PlaysSamples(const std::string& score, const std::string& album);

}  // namespace skip::songs
