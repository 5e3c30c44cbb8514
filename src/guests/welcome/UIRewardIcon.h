#pragma once

#include "ui/parts/RewardIconData.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// One reward of several: a tap takes it, once. Then a pebble can be worn and a
// song played at once.
class UIRewardIcon : public DataWidget<RewardIconData> {
 public:
  std::function<void()> onTaken;

  void OnClickIcon();           // takes it
  void SetUsable(bool usable);  // while another one has been chosen it is not

 protected:
  void Initialize() override;
  void OnUpdate() override;

 private:
  void OnQuickEventBtn();
  bool taken = false;
};

}  // namespace skip
