#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

class Player;

// Who keeps the pebble company in a song. The first to come is the player's own
// companion; whoever has something for it, a light or a stroke, finds it here.
class UnitManager : public PlainSingleton<UnitManager> {
 public:
  void Add(skip::Player& unit);
  void Destroy(const skip::Player& unit);
  skip::Player* Player() const { return mPlayer.Get(); }  // may be none
  int Count() const { return static_cast<int>(units.size()); }

 private:
  std::vector<Ref<skip::Player>> units;  // in the order they came
  Ref<skip::Player> mPlayer;
};

}  // namespace skip
