#include "ui/widgets/UIMainMenu.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/doors/Screens.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

class ShopWnd;
class SettingsWnd;

static const Registered<UIMainMenu> registered{"UIMainMenu",
                                               {Field("mToggles", &UIMainMenu::mToggles)}};

namespace {
constexpr double kDoubleTap = 0.5;  // seconds between two taps that belong together
constexpr float kFades = 0.2f;      // what was seen

// The page before fades behind it.
template <class Page>
void TurnTo() {
  GameFlow::OpenWnd<Page>();
  if (!GameFlow::Exist<Page>()) return;
  IWindow& page = WindowType::Of<Page>()->Instance();
  if (screens().ActiveWindow() != &page) page.Open();  // to the front
}
}  // namespace

void UIMainMenu::Initialize() {
  for (const Ref<Toggle>& toggle : mToggles)
    toggle->changed.Add(*this, [this](bool) { onToggleChanged(); });
  EventTriggerListener::Get(mToggles.at(0)->object()).onPointerClick = [this](const PointerEvent&) {
    OnHomeTabClick();
  };
  const auto report = [this](int tab, AnalyticsEventId event) {
    EventTriggerListener::Get(mToggles.at(tab)->object()).onPointerClick =
        [event](const PointerEvent&) { AnalyticHelper::QVFireEvent(event); };
  };
  report(1, AnalyticsEventId::btn_tab_shop);
  report(2, AnalyticsEventId::btn_tab_setting);
  GameFlow::InitInShopWeaponRedPoint();
  HideShopTag();
  // With a single page there is nothing to choose, and no need for a bar around it.
  const auto pages = std::ranges::count_if(
      mToggles, [](const Ref<Toggle>& toggle) { return toggle->object().ActiveSelf(); });
  object().Get<Image>()->SetEnabled(pages > 1);
}

void UIMainMenu::HideShopTag() { SetShown("shopTag", !gameState().isOpenedShop); }

void UIMainMenu::OnHomeTabClick() {
  const double now = engine().clock.RealNow();
  if (lastTimeClick && now - *lastTimeClick < kDoubleTap) {
    lastTimeClick.reset();
    if (auto* home = MainUIWnd::GetWindow()) home->SetBackToTop();
  } else {
    lastTimeClick = now;
  }
}

void UIMainMenu::SetToggle(MainMenuTab tab) { mToggles.at(static_cast<int>(tab))->SetOn(true); }

void UIMainMenu::SetShopData() {
  ledThere = true;
  SetToggle(MainMenuTab::SHOP);
  ledThere = false;
}

// The old tab goes off while the new one is on already, so this comes to the same twice.
void UIMainMenu::onToggleChanged() {
  for (int i = 0; i < static_cast<int>(mToggles.size()); ++i)
    if (mToggles[i]->IsOn()) SetInitToggle(static_cast<MainMenuTab>(i));
}

void UIMainMenu::SetInitToggle(MainMenuTab toggle) {
  if (std::exchange(mCurTab, toggle) == toggle) return;
  if (toggle == MainMenuTab::LEVEL) {
    AnalyticHelper::QVFireEvent(AnalyticsEventId::show_SongListWnd);
    TurnTo<MainUIWnd>();
  }
  if (toggle == MainMenuTab::SHOP) {
    if (!ledThere) AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_main_shop);
    TurnTo<ShopWnd>();
  }
  if (toggle == MainMenuTab::SETTING) TurnTo<SettingsWnd>();
  In(kFades, [this] {  // they are covered already
    if (mCurTab != MainMenuTab::LEVEL) GameFlow::Hide<MainUIWnd>();
    if (mCurTab != MainMenuTab::SHOP) GameFlow::Hide<ShopWnd>();
    if (mCurTab != MainMenuTab::SETTING) GameFlow::Hide<SettingsWnd>();
  });
}

}  // namespace skip
