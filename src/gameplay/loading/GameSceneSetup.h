#pragma once

#include <string>
#include <vector>

#include "gameplay/notes/ChartNote.h"

namespace skip {

// Puts a song into its surroundings, once everything it needs is there.
namespace GameSceneSetup {

// False when the game lacks what a song is played with.
bool InitGameScene(const std::string& sceneName, std::vector<ChartNote> notes,
                   std::vector<ChartNote> hardNotes);
// The player has taken up another pebble: the song that is loaded shows it at once.
void ChangeGameGun(int weaponId);
// Above the roses a picture is the sky: the song's, or one of the player's own.
bool HasPictureSky();
void ShowPictureSky();

}  // namespace GameSceneSetup

}  // namespace skip
