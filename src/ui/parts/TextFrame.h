#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

// What stands around a text and goes with its length.

namespace skip {

class Graphic;
class Text;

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

// On a text: the same for a line that lies elsewhere.
class LineGetSize : public Component {
 public:
  Ref<Object> LinePoint;
  void OnCreated() override;
};

// Marks a text as a link: dots in its own letters run along below it.
class TextLink : public Component {
 public:
  Ref<Text> linkText;
  void OnStarted() override;

 private:
  void CreateLink();
  Ref<Text> dots;
  float apart = 0;
};

// On a pane: as large as its text, or another thing of the screen, and these margins.
class UGUISizeAutoChange : public Component {
 public:
  Ref<Graphic> target;
  float top = 0, bottom = 0, left = 0, right = 0;
  void OnCreated() override;

 private:
  void Fit();
};

}  // namespace skip
