#include "ui/popups/TipsWnd.h"

#include <algorithm>

#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"

namespace skip {

static const RegisteredWindow<TipsWnd> registered{"TipsWnd"};

namespace {
constexpr float kGap = 8;
}

void TipsWnd::SetText(const std::string& words) {
  Open();
  Show();  // it may have been hidden
  Text& text = Need<Text>("text");
  text.SetText(words);
  const float width = std::min(text.PreferredWidth(), text.object().EnsureRect().Width());
  for (const auto& [star, side] : {std::pair{"left", -1.0f}, {"right", 1.0f}})
    Need(star).EnsureRect().SetAnchoredPosition({side * (width / 2 + kGap), 0});
}

}  // namespace skip
