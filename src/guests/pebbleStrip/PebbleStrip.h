#pragma once

#include "engine/ui/Button.h"

namespace skip {

// The shelf of pebbles on home: each card does what it does in the shop. The one
// that is worn comes to the middle.
class PebbleStrip : public Component {
 public:
  Ref<Button> previous, next;  // authored
  void OnStarted() override;

 private:
  void Step(int way);
  void ShowWorn();
};

}  // namespace skip
