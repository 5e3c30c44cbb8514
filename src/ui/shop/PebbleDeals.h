#pragma once

#include "data/tables/WeaponTable.h"
#include "shell/core/PlainSingleton.h"
#include "shell/doors/Adverts.h"

namespace skip {

// What the player can do with a pebble now.
enum class PebbleState {
  Worn = 1,
  Owned = 2,  // or lent at the moment
  ForGems = 3,
  ForCards = 4,  // for so many quiet pauses
  ToTry = 6,     // each quiet pause lends it; after so many it stays
  GemsOrTry = 7,
  AtLevel = 8,
  NotHere = 9,  // found elsewhere
};
PebbleState StateOf(const WeaponData& pebble);
// Its bonus, for a quiet pause. What is only lent does not grow.
bool CanRise(const WeaponData& pebble);

// Taking, buying, trying and raising pebbles, wherever one is offered. What is won
// is kept in the frame in which it is paid, before anything of it is shown: the
// screen may be closed by then, and a game that is killed loses nothing.
class PebbleDeals : public PlainSingleton<PebbleDeals>, public Mortal, public AdRewardReceiver {
 public:
  void Buy(const WeaponRef& pebble);  // too few gems: what is missing, and how to get it
  void Claim(const WeaponRef& pebble);

  // --- for a quiet pause each
  // `Whole`: the pebble for one, however many it takes on the shelf.
  enum class Reward { Unlock, Whole, Trial, Level };
  void Ask(const WeaponRef& pebble, Reward reward);
  void OnAdRewarded() override;

  // The player's for good, and worn at once. `gems` is what it has cost.
  static void Keep(const WeaponRef& pebble, int gems = 0);
  // How many trials, or quiet pauses, it takes.
  static int Needed(const WeaponData& pebble);
  // Second chances that come with a pebble for quiet pauses, as many as those pauses would
  // bring by themselves. One test group gets them.
  static int Thanks(const WeaponData& pebble);

 private:
  static void CountPause(const WeaponRef& pebble, int needed);
  static void Lend(const WeaponRef& pebble);
  static void Raise(const WeaponRef& pebble);

  WeaponRef asked;
  Reward reward = Reward::Unlock;
};

}  // namespace skip
