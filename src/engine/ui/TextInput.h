#pragma once

#include <string>

#include "engine/ui/Selectable.h"

namespace skip {

class Image;
class Text;

// A line that the player can type into. Touching it gives it the focus; a touch
// elsewhere or Return takes it away.
class TextInput : public Selectable, public ClickTaker {
 public:
  const std::string& GetText() const { return value; }
  void SetText(std::string_view text);
  void Focus();
  void Blur();

  Listeners<const std::string&> changed;   // by the player and by code
  Listeners<const std::string&> finished;  // Return was pressed

  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override;
  void OnClick(const PointerEvent&) override { Focus(); }
  void OnDeselect() override { Blur(); }

 private:
  struct Authoring;
  void Type(const std::string& typed, bool composes);
  void Settle();
  void Press(const std::string& key);
  void Replace(std::size_t begin, std::size_t end, const std::string& by);
  // The place of the neighbouring letter, with all its marks.
  std::size_t Beside(std::size_t place, int way) const;
  void Show();

  std::string value;
  // Shows what was typed, moved so that the caret is in sight. None: the first text below.
  Ref<Text> label;
  Ref<Object> hint;  // shows while there is nothing
  Ref<Image> caret;
  std::size_t at = 0;        // the caret, in bytes
  std::size_t composed = 0;  // as many before it are not settled: an input method is at work
  Vec2 labelAt{0};           // where the label was authored
  bool focused = false;
};

}  // namespace skip
