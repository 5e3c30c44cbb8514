#pragma once

#include "engine/core/Component.h"

namespace skip {

// On a button that asks for a quiet pause at the lake, and on words that speak of one: they are
// not there where the player wants no such pauses, nor once the day has had its last one.
class CardOffer : public Component {
 public:
  void OnCreated() override;
  void OnEnabled() override;
};

}  // namespace skip
