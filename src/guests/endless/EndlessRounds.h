#pragma once

#include "engine/core/Component.h"
#include "shell/prefs/Saved.h"

namespace skip {

class BlockTrigger;
class GameScene;
class SongData;

// A song with three stars no longer ends: it starts over, faster with each part
// and each round, until the pebble falls. It lives on the song that is loaded.
class EndlessRounds : public Component {
 public:
  // The player's switch: 1 on, -1 off.
  static Saved<int> endlessmode_open() { return Saved<int>("endlessmode_open", 1); }
  static bool HasEarned(const SongData& song);  // three stars
  static bool IsOpen(const SongData& song) { return HasEarned(song) && endlessmode_open() >= 1; }

  // Those of the run that is played, or of which a screen tells; none if it has an end.
  static EndlessRounds* Running();

  int RoundNumber() const { return roundNumber; }
  int NewestRound() const { return laid; }
  float Speed() const { return speed; }
  static float GetEndlessSpeed(int round, float progress);
  const BlockTrigger* FirstStone() const;  // of the newest round, while it lies there

  void OnCreated() override;
  void OnFrame() override;

 private:
  static bool IsChosen();  // the song would have no end now
  void Begin();
  void LayNextRound(GameScene& song);

  bool running = false;
  int roundNumber = 1;  // the one that is played
  int laid = 1;         // of which the road lies
  int firstStone = -1;
  float speed = 1;
};

}  // namespace skip
