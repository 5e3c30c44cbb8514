#pragma once

#include <functional>

#include "shell/core/ComponentSingleton.h"

namespace skip {

// A house card: five quiet seconds at the lake. Where other games show an
// advert for a reward, this one shows a picture of its own. The player may
// leave early, and gets nothing then. HouseCardWnd is what is seen of it.
class HouseCards : public ComponentSingleton<HouseCards> {
 public:
  static constexpr float kLength = 5;  // real seconds

  // `ended` runs once: with true when the player has stayed to the end. Where
  // the player wants no cards (settings.json) it runs at once, with false.
  void Show(std::function<void(bool stayed)> ended, float seconds = kLength);
  void Leave() { End(false); }

  bool replaced = false;  // by a service with adverts of its own

  bool Showing() const { return static_cast<bool>(ended); }
  float SecondsLeft() const { return left; }
  float Length() const { return length; }

  void OnFrame() override;

 private:
  void End(bool stayed);
  std::function<void(bool stayed)> ended;
  float left = 0, length = kLength;
};

}  // namespace skip
