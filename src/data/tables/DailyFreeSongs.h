#pragma once

#include "data/tables/SongTable.h"

namespace skip {

// Two closed songs that everybody may play today, from the player's second day
// on. They are drawn once a day, those the catalogue recommends before others and
// never yesterday's, and stand at the fourth and seventh place of the song list.
namespace DailyFreeSongs {

// Today's two, until midnight; a new pair is drawn only while four songs are closed.
SongList GetDailyFreeSongData();
// Moves them to their places.
void SetSongListData(SongList& datas);

}  // namespace DailyFreeSongs

}  // namespace skip
