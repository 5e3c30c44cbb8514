#pragma once

#include "ui/widgets/UIWidget.h"

namespace skip {

// How prize cards work, in lines that come one after the other; a tap brings
// the next at once. When all stand, a tap closes the sheet.
class CardRewardTipsPanel : public UIWidget {
 public:
  void OnEnabled() override;

 protected:
  void Initialize() override;

 private:
  static constexpr int kTips = 5;
  Sequence RevealAll();
  void Reveal();
  void Leave();

  int step = 0;  // how many stand; the last one is the way out
};

}  // namespace skip
