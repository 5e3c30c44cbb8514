#pragma once

#include "engine/core/Component.h"

namespace skip {

// On an offer after a fall: its seconds go on only while the player looks at the game.
class ReviveFocusOnHelper : public Component {
 public:
  Sequence TryFocusOn();  // lasts until then
};

}  // namespace skip
