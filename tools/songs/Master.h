#pragma once

#include "Recording.h"

namespace skip::songs {

constexpr double albumLoudness = -14;  // LUFS
constexpr double albumPeak = -1;       // dB

// The last step of a song: as loud as the rest of the album, with peaks turned
// down smoothly before they come. `reduction` tells by how many dB at most.
Recording Mastered(const Recording& mix, double& reduction);

// Fades the end to silence.
void FadeOut(Recording& recording, double seconds);

// The end of `recording` beyond `length` sounds on at its beginning, so that it
// can be played round and round.
void WrapAround(Recording& recording, double length);

}  // namespace skip::songs
