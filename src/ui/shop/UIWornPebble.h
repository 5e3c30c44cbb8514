#pragma once

#include "data/tables/WeaponTable.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

class BuffData;

// The pebble that the player throws now, large and in the light: what it brings, and
// how much more it could. Another one stands there while the player looks at it.
class UIWornPebble : public UIWidget {
 public:
  void ShowWorn();

 protected:
  void Initialize() override;

 private:
  void SetShowGun(int id);
  void RefreshBufflevel(const BuffData* buff);
  WeaponRef pebble;
};

}  // namespace skip
