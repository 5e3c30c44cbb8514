/*
 * Runs a row of tabs collected below the control "tabs". Whenever one comes on, the whole row is
 * walked: labels of tabs that are off drop to half alpha, and the owner's callback gets the tab
 * that is on with its index.
 */
#include "ui/widgets/UITabMenus.h"

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "shell/GameFlow.h"

namespace skip {

class SearchWnd;

static const Registered<UITabMenus> registered{"UITabMenus"};

void UITabMenus::Initialize() {
  Need("tabs").CollectBelow(toggles);
  for (Toggle* toggle : toggles)
    toggle->changed.Add(*this, [this](bool isOn) { OnValueChanged(isOn); });
  OnClick("search", [] { GameFlow::OpenWnd<SearchWnd>(); });
  OnValueChanged(true);
}

void UITabMenus::OnValueChanged(bool isOn) {
  // The tab going off reports too; only the one coming on needs the walk.
  if (!isOn) return;
  for (int i = 0; i < static_cast<int>(toggles.size()); ++i) {
    if (Text* label = toggles[i]->object().GetBelow<Text>(true))
      label->SetAlpha(toggles[i]->IsOn() ? 1 : 0.5f);
    if (toggles[i]->IsOn() && onToggleChange) onToggleChange(i, *toggles[i]);
  }
}

Toggle* UITabMenus::GetToggle(int index) const {
  return index >= 0 && index < static_cast<int>(toggles.size()) ? toggles[index] : nullptr;
}

void UITabMenus::ChangeTab() {
  // With fewer than four tabs GetToggle gives null and nothing happens.
  if (Toggle* tab = GetToggle(3)) tab->SetOn(true);
}

}  // namespace skip
