#pragma once

#include "engine/core/Component.h"

namespace skip {

// Below a text, as its child: a line as long as its words.
class TextUnderLine : public Component {
 public:
  void OnCreated() override;

 private:
  void Refresh();
};

}  // namespace skip
