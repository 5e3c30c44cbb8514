#pragma once

#include "ui/widgets/UIWidget.h"

namespace skip {

// The shelf of pebbles on home: each card does what it does in the shop. The one
// that is worn comes to the middle.
class PebbleStrip : public Component {
 public:
  void OnStarted() override;

 private:
  void ShowWorn();
};

}  // namespace skip
