#pragma once

#include "guests/cards/RewardCardData.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// A card on the screen. It lies face down until it is turned over; then it shows
// its prize, and a button for what can be done with it.
class PrizeCard : public UIWidget {
 public:
  void TurnOver(const RewardCardData& card);
  const RewardCardData& Prize() const { return prize; }
  void ShowButton(bool shown) { SetShown("button", shown); }
  std::function<void()> onButton, onBack;  // a tap on the back of a closed card

 protected:
  void Initialize() override;

 private:
  void ShowPrize();
  void ShowFace();
  Sequence Reveal();

  RewardCardData prize;
  bool open = false;
};

}  // namespace skip
