#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// Gems that fly from where they were won to their counter in the resource bar,
// one after the other, each on a way of its own. They only show it: whoever
// calls has put them into the purse before, and lets the bar count up once they
// have landed.
class TrackMoverManager : public Component {
 public:
  // In front of all screens; made at the first call.
  static TrackMoverManager& Instance();

  // `overEvent` runs once, when the last has landed or all were cleared away.
  void CreateDiamondTrackMover(int num, const Object& from, std::function<void()> overEvent = {});
  void ClearAllTrackMover();

 private:
  Sequence Burst(int num, Vec2 from, std::function<void()> overEvent);
  void LaunchOne(const Vec2& from, const std::shared_ptr<int>& landed);
  void ShowArrival();
  int clears = 0;
};

}  // namespace skip
