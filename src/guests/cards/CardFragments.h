#pragma once

#include "engine/core/Component.h"
#include "shell/prefs/Saved.h"

namespace skip {

// Each landing brings a fragment of a prize card. They are counted while the
// song runs and kept when its result stands.
class CardFragments : public Component {
 public:
  static constexpr int kWhole = 100;
  Saved<int> cardFragment{"cardFragment", 0};

  void OnCreated() override;

 private:
  int found = 0;
};

}  // namespace skip
