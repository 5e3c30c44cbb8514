#pragma once

#include "engine/core/Ref.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

class Player;

// Who keeps the pebble company in a song: whoever has something for them, a light or a
// stroke, finds them here.
class UnitManager : public PlainSingleton<UnitManager> {
 public:
  void Add(skip::Player& unit);  // the first to come is the player's own
  void Destroy(const skip::Player& unit);
  skip::Player* Player() const { return mPlayer.Get(); }  // may be none

 private:
  Ref<skip::Player> mPlayer;
};

}  // namespace skip
