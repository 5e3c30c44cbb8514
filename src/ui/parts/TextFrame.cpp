#include "ui/parts/TextFrame.h"

#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"

namespace skip {

static const Registered<TextGetSize> registeredEnds{
    "TextGetSize",
    {Field("leftPoint", &TextGetSize::leftPoint), Field("rightPoint", &TextGetSize::rightPoint),
     Field("offset", &TextGetSize::offset)}};
static const Registered<TextUnderLine> registeredLine{"TextUnderLine"};

namespace {
Vec2 SizeOf(const Text* text) {
  if (!text) return Vec2(0);
  return glm::min(Vec2(text->PreferredWidth(), text->PreferredHeight()),
                  text->object().GetRect()->Size());
}
Text* WordsOver(const Object& line) { return line.Parent() ? line.Parent()->Get<Text>() : nullptr; }
}  // namespace

Vec2 TextGetSize::GetSize() const { return SizeOf(object().Get<Text>()); }

void TextGetSize::OnCreated() {
  auto* words = object().Get<Text>();
  if (!words || !leftPoint || !rightPoint) return;
  words->resized.Add(*this, [this] { Arrange(); });
  Arrange();
}

void TextGetSize::Arrange() {
  const float reach = GetSize().x / 2 + offset;
  leftPoint->EnsureRect().SetAnchoredPosition({-reach, 0});
  rightPoint->EnsureRect().SetAnchoredPosition({reach, 0});
}

void TextUnderLine::OnCreated() {
  if (Text* words = WordsOver(object())) words->resized.Add(*this, [this] { Refresh(); });
  Refresh();
}

void TextUnderLine::Refresh() {
  Rect& line = object().EnsureRect();
  line.SetSize({SizeOf(WordsOver(object())).x, line.Height()});
}

}  // namespace skip
