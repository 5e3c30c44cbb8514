#pragma once

#include "shell/doors/Adverts.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// The button that has a few gems for one quiet pause.
class UIDiamondPromItem : public UIWidget, public AdRewardReceiver {
 public:
  void OnAdRewarded() override;

 protected:
  void Initialize() override;
};

}  // namespace skip
