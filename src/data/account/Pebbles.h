#pragma once

#include "data/tables/WeaponTable.h"

namespace skip {

// The player's collection of pebbles as a whole: what they bring together, and
// what they have cost.
namespace Pebbles {

// Per cent more gems or points in every song, while the pebble is owned, or worn
// on trial: then to the end of the song in which the trial runs out.
int BonusOf(const WeaponData& pebble);
// Adds up what all of them bring. Follows every pebble that is unlocked or put on
// and every level that is raised.
void CountBonus();

// The player has paid so many gems for it.
void KeepReceipt(int pebbleId, int gems);
// At each start: a newer table may lack a pebble that was there before. What it
// has cost comes back, and nobody goes on with a pebble that does not exist.
void GiveBackLost();

}  // namespace Pebbles

}  // namespace skip
