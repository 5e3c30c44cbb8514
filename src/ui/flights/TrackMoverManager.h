#pragma once

#include <functional>
#include <vector>

#include "engine/core/Math.h"
#include "hub/GameFlow.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

class TrackMover;

// Shows what the player has won: gems that fly, one after the other, from the
// place of the reward to the resource bar. The account has them already; with
// the last landing the bar shows so.
class TrackMoverManager : public ComponentSingleton<TrackMoverManager> {
 public:
  // Nothing flies for revive coins, but all else happens.
  static constexpr int kGems = 0, kCoins = 1;

  // From the place of an object on a screen.
  void CreateDiamondOrReviveCoinTrackMover(
      int type, int num, const Vec3& pos,
      std::function<void()> overEvent = GameFlow::NotifyResourcesChanged);
  // The same with anything else, to a counter of its own: so many copies of a template.
  void FlyTo(const Ref<Object>& counter, std::string_view kind, int num, const Vec3& pos,
             std::function<void()> overEvent = {});
  // What was paid for something in the scene goes there: a coin to the pebble that it wakes.
  void ThrowCoin(const Vec3& from, const Ref<Object>& to);
  // Bursts end at once, each with its overEvent.
  void ClearAllTrackMover();

 private:
  Sequence Burst(std::string kind, int num, Vec3 pos, Ref<Object> to,
                 std::function<void()> overEvent);
  Ref<TrackMover> Launch(const std::string& kind, const Vec3& from, const Ref<Object>& to);
  void Flash(const Ref<Object>& target);

  std::vector<Ref<TrackMover>> mFlying;
  Ref<Object> mArrivalEffect;
  int clears = 0;
};

}  // namespace skip
