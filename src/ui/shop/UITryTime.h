#pragma once

#include <functional>

#include "data/tables/WeaponTable.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// How long a pebble is still lent. It is there only while it is.
class UITryTime : public UIWidget {
 public:
  void SetTime(const WeaponRef& pebble);
  void SetTimeOverEvent(std::function<void()> action) { timeOver = std::move(action); }

  static std::chrono::seconds TimeLeft(const WeaponData& pebble);

 private:
  void ShowTime();
  WeaponRef weapon;
  std::function<void()> timeOver;
};

}  // namespace skip
