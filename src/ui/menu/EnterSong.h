#pragma once

#include "data/tables/SongTable.h"

namespace skip {

// What led to a start, for the statistics.
enum class PlaySource { SourceNormal, SourceAdUnlock, SourceTryAd, SourceGemUnlock };

// The way from any screen into a song: the screens fade, its scene is loaded.
// Taps that come meanwhile start nothing.
void EnterSong(const SongRef& song, PlaySource source = PlaySource::SourceNormal);

void ReportFirstPlay(int songId);  // once in the life of the installation

}  // namespace skip
