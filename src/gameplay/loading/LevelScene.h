#pragma once

#include "gameplay/loading/SongFiles.h"
#include "hub/start/SceneBase.h"
#include "shell/prefs/Saved.h"

namespace skip {

// The scene in which every song is played. Whoever starts a song only chooses
// it and loads this scene; here its chart, music and surroundings are fetched
// and handed to the song itself. What cannot be fetched leads back home.
class LevelScene : public SceneBase {
 public:
  // Places that all songs are played in by turns; none: each song has its own.
  std::vector<int> sceneRotation;

 protected:
  void Initialize() override;
  Sequence SceneInitSequence() override;

 private:
  Sequence LoadSong();
  Sequence LoadPlace();
  Sequence GoHome(bool playerSong);
  void ChooseSong();
  int ChoosePlace(const SongData& song);

  static constexpr int kFirstPebbleInTurn = 4001;
  Saved<int> SceneRotationIndex{"SceneRotationIndex", 0};  // whose turn it is
  Saved<int> ChangeSkinId{"ChangeSkinId", kFirstPebbleInTurn};
  SongFiles files;
  std::string place;  // the scene that stands around the song; empty: none could be loaded
};

}  // namespace skip
