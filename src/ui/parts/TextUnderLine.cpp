/*
 * Gives its own rect the width of the parent's words, at most that of the parent's rect, and keeps
 * its height. The parent must have a Text, which is used unchecked.
 */
#include "ui/parts/TextUnderLine.h"

#include <algorithm>

#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"

namespace skip {

static const Registered<TextUnderLine> registered{"TextUnderLine"};

void TextUnderLine::OnCreated() {
  object().Parent()->Get<Text>()->resized.Add(*this, [this] { Refresh(); });
  Refresh();
}

void TextUnderLine::Refresh() {
  const Text& words = *object().Parent()->Get<Text>();
  const float room = words.object().GetRect()->Width();
  Rect& line = object().EnsureRect();
  line.SetSize({std::min(words.PreferredWidth(), room), line.Height()});
}

}  // namespace skip
