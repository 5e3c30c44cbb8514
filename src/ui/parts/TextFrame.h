#pragma once

#include "engine/core/Component.h"

// What stands around a text and goes with its length.

namespace skip {

// Beside a text: keeps two ornaments at its ends.
class TextGetSize : public Component {
 public:
  Ref<Object> leftPoint, rightPoint;
  float offset = 0;  // between the words and each of them

  void OnCreated() override;

 private:
  void Arrange();
};

// Below a text: a line as long as its words.
class TextUnderLine : public Component {
 public:
  void Refresh();
  void OnCreated() override;
};

}  // namespace skip
