#pragma once

#include "engine/ui/Button.h"

namespace skip {

class ComWeapon;

// The shelf of pebbles on home: each card does what it does in the shop. The one that is
// worn or looked at comes to the middle.
class PebbleStrip : public Component {
 public:
  Ref<Button> previous, next;  // authored
  void OnStarted() override;

 private:
  void Step(int way);
  void ShowWorn();
  void BringToMiddle(int pebble);
  Ref<ComWeapon> chosen;  // in the middle
};

}  // namespace skip
