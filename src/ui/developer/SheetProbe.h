#pragma once

#include "engine/core/Component.h"

namespace skip {

// Tries out whether tables can be written here: it tells how large the one it keeps for
// that is, and adds a row. Whoever makes charts from a folder of music wants to know before.
class SheetProbe : public Component {
 public:
  void OnStarted() override;
};

}  // namespace skip
