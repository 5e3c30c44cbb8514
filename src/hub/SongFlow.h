#pragma once

#include "data/tables/SongTable.h"

namespace skip {

// What the hub knows of the catalogue: which song comes next, and what there is to open.
// Songs that only want a level are opened by who meets them on the way.
namespace GameFlow {

SongRef GetNextMusic(const SongRef& after);  // none behind the last
// The next that can be played; behind the last one the first of all.
SongRef GetNextUnlockMusic(const SongRef& after);
// The same behind a place in the catalogue, and the next that is closed; or none.
SongRef GetNextUnlockMusicById(int sortId);
SongRef GetNextNotUnlockMusicById(int sortId);
// The first that can be played and never was; else the next one behind that played last.
SongRef GetNextUnlockMusic2();

// Puts the song that a server wants to be seen at the head of a list, and numbers all anew.
SongList MoveFeaturedSongFirst(SongList datas);

int GetUnlockLevel();                   // the last group of songs that the player's level opens
SongList IsNeedShowLevelUp(int level);  // those that it opens and that are still closed
// The thing to win that the player lacks: one of two pebbles, else a song; -1: none.
int GetSettlementRewardId();

int GetWeekDay();  // from Sunday, 0
// Of the player's language: what stands on the hot tab, and the song of each day.
Held<SongConfig> GetSongConfig();

}  // namespace GameFlow

}  // namespace skip
