#pragma once

#include <functional>
#include <string_view>

#include "shell/core/Door.h"
#include "shell/core/RefTo.h"

namespace skip {

// What a rewarded pause is for.
enum class RewardAdType {
  NONE = 0,
  UnlockSong = 1,
  UnlockEquip = 2,
  Continue = 3,
  DoubleReward = 4,
  ShowInts = 5,
  DailyTaskVideo = 6,
  DailyTaskOverVideo = 7,
  FreeDiamonds = 8,
  FreeReviveCoin = 9,
  TryPlayGame = 10,
  RewardGetAll = 11,
};

// As reports call it.
constexpr std::string_view NameOf(RewardAdType type) {
  constexpr std::string_view kNames[] = {"NONE",           "UnlockSong",         "UnlockEquip",
                                         "Continue",       "DoubleReward",       "ShowInts",
                                         "DailyTaskVideo", "DailyTaskOverVideo", "FreeDiamonds",
                                         "FreeReviveCoin", "TryPlayGame",        "RewardGetAll"};
  return kNames[static_cast<int>(type)];
}

// A window or card that asks for a rewarded pause and pays what it promised.
class AdRewardReceiver {
 public:
  virtual ~AdRewardReceiver() = default;
  virtual void OnAdRewarded() = 0;
};

// Whoever shows the player something in return for a reward. Every request
// ends in one of two ways, once: the source is paid, or `refused` runs. With
// nobody there it is always the second.
class Adverts {
 public:
  virtual ~Adverts() = default;
  // False: nothing can be earned that way, so nothing that needs it is offered.
  virtual bool AreOffered() const { return false; }
  virtual void ShowRewardAd(RewardAdType, std::function<void()> refused, RefTo<AdRewardReceiver>,
                            std::string_view place) {
    static_cast<void>(place);
    refused();
  }
};

inline Adverts& adverts() { return Door<Adverts>::Open(); }

}  // namespace skip
