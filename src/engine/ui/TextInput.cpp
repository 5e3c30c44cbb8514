/*
 * Keeps a line of typed text with a caret and shows it through a Text that slides to keep the
 * caret in sight. While focused, OnFrame hands letters to Type and keys to Press, and both edit
 * through Replace, which moves the caret, shows the result and tells the listeners. The letters of
 * an unfinished composition lie in the value right before the caret, counted by composed, until
 * they are replaced or settled.
 */
#include "engine/ui/TextInput.h"

#include <unicode/ubrk.h>
#include <unicode/utext.h>

#include <algorithm>
#include <functional>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiSystem.h"

namespace skip {

struct TextInput::Authoring {
  static inline const Registered<TextInput, Selectable> type{"TextInput",
                                                             {
                                                                 Field("text", &TextInput::value),
                                                                 Field("label", &TextInput::label),
                                                                 Field("hint", &TextInput::hint),
                                                             }};
};

namespace {
constexpr std::size_t kLongest = 64;  // bytes
}

void TextInput::OnCreated() {
  if (!label) label = object().GetBelow<Text>(true);
  if (label) {
    // CaretAt measures at the full font size, so the letters must not shrink.
    label->SetOverflow(TextOverflow::Show);
    labelAt = label->object().EnsureRect().AnchoredPosition();
  }
  at = value.size();
  Show();
}

void TextInput::OnDisabled() {
  Blur();
  Selectable::OnDisabled();
}

void TextInput::SetText(std::string_view text) {
  if (value == text) return;
  value = text;
  at = value.size();
  Settle();
  Show();
  changed.Tell(value);
}

void TextInput::Focus() {
  if (focused) return;
  // Selecting comes first: a field that is deselected by it blurs and clears the shared textFocus,
  // which has to be set after that.
  engine().ui->Select(&object());
  focused = engine().input->textFocus = true;
  at = value.size();
  Show();
}

void TextInput::Blur() {
  if (!focused) return;
  focused = engine().input->textFocus = false;
  Settle();
  Show();
}

void TextInput::OnFrame() {
  if (!focused) return;
  // A copy: a handler may give the focus to somebody else.
  std::vector<InputEvent> typed = engine().input->Typed();
  // A key that ends a composition is told before the letters that it settles.
  const auto isKey = [](const InputEvent& event) {
    return event.kind == InputEvent::Kind::KeyDown;
  };
  if (composed > 0) std::stable_partition(typed.begin(), typed.end(), std::not_fn(isKey));
  for (const InputEvent& event : typed) {
    if (!focused) return;
    const bool composes = event.kind == InputEvent::Kind::Composed;
    if (composes || event.kind == InputEvent::Kind::Text) Type(event.text, composes);
    if (event.kind == InputEvent::Kind::KeyDown) Press(event.text);
  }
  if (!focused || !caret) return;
  const Box line = caret->object().GetRect()->Pixels();
  engine().input->caretBelow = line.min;
  engine().input->caretAbove = line.max;
}

void TextInput::Type(const std::string& typed, bool composes) {
  std::string letters;
  for (const char letter : typed)
    if (letter == '\n' || letter == '\t')
      letters += ' ';
    else if (static_cast<unsigned char>(letter) >= 0x20 && letter != 0x7F)
      letters += letter;
  // Letters that would make the value too long are dropped whole, not cut, so none is split; an
  // open composition goes with them.
  if (value.size() - composed + letters.size() > kLongest) letters.clear();
  // The new letters replace the composition so far: when "ni" grows to "nih", 3 bytes take the
  // place of 2 and composed becomes 3. Settled text sets it to 0.
  const std::size_t before = std::exchange(composed, composes ? letters.size() : 0);
  if (value.substr(at - before, before) != letters) Replace(at - before, at, letters);
}

void TextInput::Settle() {
  // The composed letters stay in the value as they are; the input hears of it only if there were
  // some.
  if (std::exchange(composed, 0) > 0) engine().input->composedStays = true;
}

void TextInput::Press(const std::string& key) {
  const std::size_t before = at;
  if (key == "Backspace")
    Replace(Beside(at, -1), at, "");
  else if (key == "Delete")
    Replace(at, Beside(at, 1), "");
  else if (key == "Left" || key == "Right")
    at = Beside(at, key == "Left" ? -1 : 1);
  else if (key == "Home" || key == "End")
    at = key == "Home" ? 0 : value.size();
  else if (key == "Escape" || key == "Return")
    Blur();
  // The caret no longer stands where the composition left it, so that ends here.
  if (at != before) Settle();
  Show();
  if (key == "Return") finished.Tell(value);
}

void TextInput::Replace(std::size_t begin, std::size_t end, const std::string& by) {
  if (begin == end && by.empty()) return;
  value.replace(begin, end - begin, by);
  at = begin + by.size();
  Show();
  changed.Tell(value);
}

// ICU counts places in a UTF-8 text in bytes, as the caret does. With no neighbour left the answer
// is 0 or the length, so Backspace at the start replaces nothing.
std::size_t TextInput::Beside(std::size_t place, int way) const {
  UErrorCode error = U_ZERO_ERROR;
  static UBreakIterator* const letters = ubrk_open(UBRK_CHARACTER, "", nullptr, 0, &error);
  UText* text =
      utext_openUTF8(nullptr, value.data(), static_cast<std::int64_t>(value.size()), &error);
  ubrk_setUText(letters, text, &error);
  const std::int32_t from = static_cast<std::int32_t>(place);
  const std::int32_t found = U_FAILURE(error) ? UBRK_DONE
                             : way < 0        ? ubrk_preceding(letters, from)
                                              : ubrk_following(letters, from);
  utext_close(text);
  if (found == UBRK_DONE) return way < 0 ? 0 : value.size();
  return static_cast<std::size_t>(found);
}

void TextInput::Show() {
  if (hint) hint->SetActive(value.empty());
  if (!label) return;
  label->SetText(value);
  // Made at the first focus, as a child of the label, so that it slides along with it.
  if (focused && !caret) {
    Object& line = Object::Create("caret", &label->object());
    Rect& rect = line.EnsureRect();
    rect.SetAnchors({0, 0.5f}, {0, 0.5f});
    rect.SetSizeDelta({3, label->FontSize() * 1.1f});
    caret = &line.Add<Image>();
    caret->hit = false;
  }
  if (!caret) return;
  Rect& line = *label->object().GetRect();
  const float before = label->CaretAt(static_cast<int>(at));  // from the left, as it is seen
  const float x = (Rect::Mirrored() ? line.Width() - before : before) + 2;
  caret->object().SetActive(focused);
  caret->SetColor(label->GetColor());
  caret->object().GetRect()->SetAnchoredPosition({x, 0});
  // In a width of 300 a caret at 352 moves the label by 300 - 352 - 4 = -56 and so stands 4 short
  // of the edge. Without the focus the label returns to its place.
  line.SetAnchoredPosition(labelAt + Vec2(focused ? std::min(0.0f, line.Width() - x - 4) : 0, 0));
}

}  // namespace skip
