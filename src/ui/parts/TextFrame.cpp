#include "ui/parts/TextFrame.h"

#include <algorithm>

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
float WidthOf(const Text& text) {
  return std::min(text.PreferredWidth(), text.object().EnsureRect().Width());
}
}  // namespace

void TextGetSize::OnCreated() {
  object().Get<Text>()->resized.Add(*this, [this] { Arrange(); });
  Arrange();
}

void TextGetSize::Arrange() {
  const float reach = WidthOf(*object().Get<Text>()) / 2 + offset;
  leftPoint->EnsureRect().SetAnchoredPosition({-reach, 0});
  rightPoint->EnsureRect().SetAnchoredPosition({reach, 0});
}

void TextUnderLine::OnCreated() {
  if (auto* words = object().Parent()->Get<Text>())
    words->resized.Add(*this, [this] { Refresh(); });
  Refresh();
}

void TextUnderLine::Refresh() {
  const auto* words = object().Parent()->Get<Text>();
  Rect& rect = object().EnsureRect();
  rect.SetSize({words ? WidthOf(*words) : 0, rect.Height()});
}

}  // namespace skip
