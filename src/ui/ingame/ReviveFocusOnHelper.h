#pragma once

#include "engine/core/Component.h"

namespace skip {

// On an offer after a fall. An advert may lead away from the game, and bring nothing:
// then the seconds go on when the player looks at the game again.
class ReviveFocusOnHelper : public Component {
 public:
  Sequence TryFocusOn();  // lasts until then
  void OnFocus(bool now) override { focused = now; }

 private:
  bool focused = true;
};

}  // namespace skip
