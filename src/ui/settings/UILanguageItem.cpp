/*
 * Shows one language of a list by its own name, marks it if it is the present one, and hands its
 * whole data to onClickAction when its toggle changes.
 */
#include "ui/settings/UILanguageItem.h"

#include "data/state/GameState.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace skip {

static const Registered<UILanguageItem> registered{"UILanguageItem"};

namespace {

// Scripts fill their lines differently: with these the names look alike in size.
float SizeOf(std::string_view code) {
  if (code == "Arabic") return 60;
  return code == "ChineseSimplified" || code == "ChineseTraditional" || code == "Japanese" ? 46
                                                                                           : 48;
}

}  // namespace

void UILanguageItem::Initialize() {
  Need<Toggle>("mToggle").changed.Add(*this, [this](bool) { OnClickItem(); });
}

void UILanguageItem::OnUpdate() {
  const std::string code = Code();
  auto& name = Need<Text>("mNameText");
  name.SetFontSize(SizeOf(code));
  // "German_Deutsch" has a code of 6 letters, so the name begins at 7. Without an underscore the
  // code is the whole text; the limit then gives an empty name, where substr would otherwise
  // throw.
  name.SetText(Data().substr(std::min(code.size() + 1, Data().size())));
  Need<Toggle>("mToggle").SetOn(gameState().Language == code);
}

void UILanguageItem::OnClickItem() {
  if (onClickAction) onClickAction(Data());
}

}  // namespace skip
