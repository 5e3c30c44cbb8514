#pragma once

#include "shell/doors/Adverts.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// How many second chances the player has: coins that bring a sunken pebble back.
// A quiet pause earns two more.
class UIResPromItem : public UIWidget, public AdRewardReceiver {
 public:
  void OnEnabled() override { ShowOwned(); }  // some may have come from elsewhere
  void OnAdRewarded() override;

 protected:
  void Initialize() override;

 private:
  void ShowOwned();
};

}  // namespace skip
