#pragma once

#include "engine/core/Component.h"

namespace skip {

// The home scene: it opens the song browser, or leads into the first song
// again when the player has asked for that in the settings.
class HomeScene : public Component {
 public:
  void OnStarted() override;

  // Chooses the song a player begins with, to be played as such.
  static void ChooseFirstSong();
};

}  // namespace skip
