#pragma once

#include "engine/core/Component.h"
#include "shell/prefs/Saved.h"

namespace skip {

// What is kept of the prize cards between two songs.
struct CardRecord {
  static constexpr int kWhole = 100;  // fragments of a card
  Saved<int> cardFragment{"cardFragment", 0};
  Saved<int> OpenCardPanelCount{"OpenCardPanelCount", 0};
  Saved<int> OpenBigPrizeCardPanelCount{"OpenBigPrizeCardPanelCount", 0};
  bool IsWhole() const { return cardFragment >= kWhole; }
};

// Each landing brings a fragment of a prize card. They are counted while the
// song runs and kept when its result stands.
class CardFragments : public Component {
 public:
  void OnCreated() override;

 private:
  static int Found();  // in this run
  CardRecord record;
};

}  // namespace skip
