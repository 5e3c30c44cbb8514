#include "ui/widgets/UIMainMenu.h"

#include "engine/ui/Toggle.h"
#include "shell/GameFlow.h"

namespace skip {

class MainUIWnd;
class ShopWnd;
class SettingsWnd;

static const Registered<UIMainMenu> registered{"UIMainMenu",
                                               {Field("mToggles", &UIMainMenu::mToggles)}};

void UIMainMenu::Initialize() {
  for (const Ref<Toggle>& toggle : mToggles)
    toggle->changed.Add(*this, [this](bool) { onToggleChanged(); });
}

void UIMainMenu::SetInitData() { SetToggle(0, true); }

void UIMainMenu::SetToggle(int i, bool turn) {
  if (i >= 0 && i < static_cast<int>(mToggles.size())) mToggles[i]->SetOn(turn);
}

// The old tab goes off while the new one is on already, so this comes to the same twice.
void UIMainMenu::onToggleChanged() {
  for (int i = 0; i < static_cast<int>(mToggles.size()); ++i)
    if (mToggles[i]->IsOn()) SetInitToggle(static_cast<MainMenuTab>(i));
}

void UIMainMenu::SetInitToggle(MainMenuTab toggle) {
  if (std::exchange(mCurTab, toggle) == toggle) return;
  if (toggle == MainMenuTab::LEVEL) GameFlow::OpenWnd<MainUIWnd>();
  if (toggle == MainMenuTab::SHOP) GameFlow::OpenWnd<ShopWnd>();
  if (toggle == MainMenuTab::SETTING) GameFlow::OpenWnd<SettingsWnd>();
  if (toggle != MainMenuTab::LEVEL) GameFlow::Hide<MainUIWnd>();
  if (toggle != MainMenuTab::SHOP) GameFlow::Hide<ShopWnd>();
  if (toggle != MainMenuTab::SETTING) GameFlow::Hide<SettingsWnd>();
}

}  // namespace skip
