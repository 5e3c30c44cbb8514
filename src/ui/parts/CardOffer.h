#pragma once

#include "engine/core/Component.h"

namespace skip {

// On a button that asks for a quiet pause at the lake, and on words that speak of one: they are
// not there where the player wants no such pauses.
class CardOffer : public Component {
 public:
  void OnEnabled() override;
};

}  // namespace skip
