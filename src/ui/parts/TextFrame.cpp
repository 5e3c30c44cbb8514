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
Vec2 SizeOf(const Text& text) {
  return glm::min(Vec2(text.PreferredWidth(), text.PreferredHeight()),
                  text.object().GetRect()->Size());
}
}  // namespace

Vec2 TextGetSize::GetSize() const {
  const auto* words = object().Get<Text>();
  return words ? SizeOf(*words) : Vec2(0);
}

void TextGetSize::OnCreated() {
  object().Get<Text>()->resized.Add(*this, [this] { Arrange(); });
  Arrange();
}

void TextGetSize::Arrange() {
  const float reach = GetSize().x / 2 + offset;
  leftPoint->EnsureRect().SetAnchoredPosition({-reach, 0});
  rightPoint->EnsureRect().SetAnchoredPosition({reach, 0});
}

void TextUnderLine::OnCreated() {
  object().Parent()->Get<Text>()->resized.Add(*this, [this] { Refresh(); });
  Refresh();
}

void TextUnderLine::Refresh() {
  Rect& line = object().EnsureRect();
  line.SetSize({SizeOf(*object().Parent()->Get<Text>()).x, line.Height()});
}

}  // namespace skip
