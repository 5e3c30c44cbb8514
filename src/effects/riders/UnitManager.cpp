#include "effects/riders/UnitManager.h"

#include <algorithm>

#include "effects/riders/Player.h"

namespace skip {

void UnitManager::Add(skip::Player& unit) {
  if (std::ranges::find(units, Ref(&unit)) != units.end()) return;
  if (!mPlayer) mPlayer = &unit;
  units.emplace_back(&unit);
}

void UnitManager::Destroy(const skip::Player& unit) {
  if (mPlayer.Get() == &unit) mPlayer = nullptr;
  std::erase_if(units, [&](const Ref<skip::Player>& one) { return one.Get() == &unit; });
}

}  // namespace skip
