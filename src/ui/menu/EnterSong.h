#pragma once

#include "data/tables/SongTable.h"

namespace skip {

// The way from any screen into a song: the screens fade, its scene is loaded.
// Taps that come meanwhile start nothing.
void EnterSong(const SongRef& song);

void ReportFirstPlay(int songId);  // once in the life of the installation

}  // namespace skip
