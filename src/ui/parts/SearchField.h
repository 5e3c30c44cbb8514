#pragma once

#include "engine/core/Component.h"

namespace skip {

// A text field ready to be typed into, with a button in it, "clear", that empties
// it. Stands beside the TextInput.
class SearchField : public Component {
 public:
  void OnCreated() override;
};

}  // namespace skip
