#pragma once

#include "engine/core/Component.h"

namespace skip {

// The first part of a list, exactly as high as the list can show at once: what
// follows begins below the edge, in every window.
class FullPage : public Component {
 public:
  void OnEnabled() override { Fit(); }
  void OnLateStep() override { Fit(); }

 private:
  void Fit();
};

}  // namespace skip
