#pragma once

#include "data/tables/SongTable.h"

namespace skip {

// What to play after a song: the one behind "Next song", and the list below the
// result.
namespace NextSongs {

// Never the song that has just ended, if there is another one. One that is free today and
// has not been played yet comes first, then the first open song that was never played, then the
// first closed one of that kind, then all in turn, from one result to the next. None in an empty
// catalogue.
SongRef GetNextSongData(const SongData& ended);

// What a song needs comes while one looks at the result, if only the server has it.
void Predown(const SongData& song);

// Up to 20 songs, those worth opening first. Each call begins a little further
// on; the free songs of the day come on top.
SongList GetRecommendedSongList3();

}  // namespace NextSongs

}  // namespace skip
