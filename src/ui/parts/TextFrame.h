#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

// What stands around a text and goes with its length.

namespace skip {

// On a text: keeps two ornaments at the ends of its words.
class TextGetSize : public Component {
 public:
  Ref<Object> leftPoint, rightPoint;
  float offset = 0;  // from the words to each of them

  // What the words take, and no more than there is room for.
  Vec2 GetSize() const;

  void OnCreated() override;

 private:
  void Arrange();
};

// Below a text, as its child: a line as long as its words.
class TextUnderLine : public Component {
 public:
  void OnCreated() override;

 private:
  void Refresh();
};

}  // namespace skip
