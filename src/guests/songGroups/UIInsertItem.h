#pragma once

#include "data/tables/WeaponTable.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// A pebble among the songs: the next that a level brings, to be taken on the spot
// once the player is there.
class UIInsertItem : public DataWidget<WeaponRef> {
 protected:
  void Initialize() override;
  void OnUpdate() override;

 private:
  void Get();
  void ShowWay();
};

}  // namespace skip
