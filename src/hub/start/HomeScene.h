#pragma once

#include "hub/start/SceneBase.h"

namespace skip {

// The home scene: it opens the song browser, or leads into the first song
// again when the player has asked for that in the settings.
class HomeScene : public Component {
 public:
  void OnStarted() override;

  // Chooses the song a player begins with, to be played as such.
  static void ChooseFirstSong();
};

// The way home from scenes that are no part of the game: it closes what they have left
// open and leads on at once.
class LauncherScene : public SceneBase {
 protected:
  Sequence SceneInitSequence() override;
};

}  // namespace skip
