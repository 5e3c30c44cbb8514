#pragma once

#include "engine/core/Component.h"

namespace skip {

// Beside an Image: it shows the pebble that the player throws now.
class WornPebbleIcon : public Component {
 public:
  void OnEnabled() override { Show(); }
  void OnCreated() override;

 private:
  void Show();
};

}  // namespace skip
