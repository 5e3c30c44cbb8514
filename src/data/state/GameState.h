#pragma once

#include "data/state/RunValues.h"
#include "data/state/SavedProgress.h"
#include "data/state/SavedSettings.h"

namespace skip {

// Everything the game remembers, reached from everywhere as gameState().
// `Saved` values are there again after a restart, plain ones start afresh:
//
//   if (gameState().IsSoundOn) …
//   gameState().SettlementTimes += 1;
class GameState : public SavedSettings, public SavedProgress, public RunValues {
 public:
  // Makes the account and the advert counters. The tables must stand.
  void InitAllData();
  // The song that was chosen teaches how to play, and has not done so yet.
  bool InTutorial() const { return NeedTutorial == 2 && IsFirstSong; }
  // Has seen a result, and may play the first song once more all the same.
  bool KnowsTheGame() const { return SettlementOccurCount > 0; }
};

GameState& gameState();

}  // namespace skip
