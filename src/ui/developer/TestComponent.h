#pragma once

#include "engine/core/Component.h"

namespace skip {

// A text that lights up when it is new, so that the same words twice are seen twice.
class TestComponent : public Component {
 public:
  void Test(const std::string& what);
  void OnFrame() override;
};

}  // namespace skip
