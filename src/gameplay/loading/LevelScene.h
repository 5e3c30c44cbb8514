#pragma once

#include "gameplay/loading/SongFiles.h"
#include "hub/start/SceneBase.h"

namespace skip {

// The scene in which every song is played. Whoever starts a song only chooses
// it and loads this scene; here its chart, music and surroundings are fetched
// and handed to the song itself. What cannot be fetched leads back home.
class LevelScene : public SceneBase {
 protected:
  void Initialize() override;
  Sequence SceneInitSequence() override;

 private:
  Sequence LoadSong();
  Sequence GoHome(bool playerSong);
  static void ChooseSong();

  SongFiles files;
};

}  // namespace skip
