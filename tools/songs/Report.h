#pragma once

#include <string>
#include <vector>

#include "SongBuild.h"

namespace skip::songs {

// Listens to the finished recordings with instruments: one line of figures for
// each song, then how loud each of its sections is. True if all songs keep to
// the album's loudness and peak.
bool PrintReport(const std::vector<SongBuild>& songs, const std::string& package);

}  // namespace skip::songs
