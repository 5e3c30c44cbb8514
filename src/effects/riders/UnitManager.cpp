/*
 * Holds the first companion added until that one is destroyed; others change nothing meanwhile.
 */
#include "effects/riders/UnitManager.h"

#include "effects/riders/Player.h"

namespace skip {

void UnitManager::Add(skip::Player& unit) {
  if (!mPlayer) mPlayer = &unit;
}

void UnitManager::Destroy(const skip::Player& unit) {
  if (mPlayer.Get() == &unit) mPlayer = nullptr;
}

}  // namespace skip
