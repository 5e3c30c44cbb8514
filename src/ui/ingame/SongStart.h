#pragma once

namespace skip {

// The first touch on the lake, on whichever screen it lies: the pebble leaves
// the shore and the song begins. That screen closes itself afterwards.
void StartSong();

}  // namespace skip
