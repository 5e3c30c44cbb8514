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

// Beside a LocalizationTextMesh: what that pebble is called.
class WornPebbleName : public Component {
 public:
  void OnEnabled() override;
};

}  // namespace skip
