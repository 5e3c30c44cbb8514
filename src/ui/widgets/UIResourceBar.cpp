#include "ui/widgets/UIResourceBar.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Schedule.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "hub/GameFlow.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"
#include "shell/core/Reports.h"
#include "ui/shop/ShopWnd.h"
#include "ui/text/Amount.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/windows/UIRoot.h"

namespace skip {

class DevPanelWnd;
class ProfileWnd;

static const Registered<UIProfile> registeredProfile{"UIProfile"};
static const Registered<UIResourceBar> registered{
    "UIResourceBar",
    {Field("level", &UIResourceBar::level), Field("star", &UIResourceBar::star),
     Field("gem", &UIResourceBar::gem), Field("expBar", &UIResourceBar::expBar),
     Field("expGainPopup", &UIResourceBar::expGainPopup),
     Field("expGainText", &UIResourceBar::expGainText)}};

namespace {
constexpr float kFullBar = 252;
constexpr float kGainStays = 5;  // seconds
constexpr int kSecretTaps = 8;
}  // namespace

void UIProfile::Initialize() {
  OnClick("level", [] {
    Reports::Event(AnalyticsEventId::btn_profile);
    GameFlow::OpenWnd<ProfileWnd>();
  });
  OnClick("pebble", [] {
    UIRoot& ui = *UIRoot::Instance();
    if (!ui.HasMainMenu() || !ui.MainMenu().object().IsActive()) return;  // not after a song
    ui.MainMenu().SetShopData(true, static_cast<int>(MainMenuTab::SHOP));
    ShopWnd::Instance().ChangeBtnStay(ShopWnd::kPebbles);
    Reports::Event(AnalyticsEventId::btn_main_weapon);
  });
}

void UIResourceBar::Initialize() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::UpdateResource, *this, &UIResourceBar::Refresh);
  messages.Listen(MessageNames::ShowExpText, *this, &UIResourceBar::ShowExpText);

  Profile = &UIWidget::Attach<UIProfile>(Need("profile"));
  const Held<PlayerAccount>& account = gameState().mAccount;
  level->Watch([account] { return account->Level.Get(); });
  gem->Watch([account] { return account->Gem.Get(); });
  star->Watch([account] { return account->NewStar.Get(); });
  OnClick(star->object().Name(), [this] { CountTap(); });
  OnClick(gem->object().Name(), [this] {
    Reports::Event(AnalyticsEventId::btn_topdiamond);
    gem->AddGemOrStarTween();
  });
  ShowExpFill();
}

void UIResourceBar::Refresh() {
  if (!gameState().mAccount) return;
  ShowExpFill();
  for (const Ref<UIResourceItem>& counter : {level, gem, star}) counter->Refresh();
  cheatNum = 0;
}

void UIResourceBar::ShowExpFill() {
  const PlayerAccount& account = *gameState().mAccount;
  const int needed = account.NeedUpExp;
  const float fill = needed > 0 ? std::min(account.Exp / static_cast<float>(needed), 1.0f) : 1;
  Rect& bar = expBar->EnsureRect();
  bar.SetSize({fill * kFullBar, bar.Height()});
}

void UIResourceBar::ShowExpText() {
  ShowExpFill();
  // Several bars hear of it; the gain belongs to the one that is seen.
  float& gain = gameState().mAccount->AddExp;
  if (!object().IsActive() || gain == 0) return;
  expGainText->SetText("+" + AmountText(RoundToInt(gain)));
  expGainPopup->SetActive(true);
  UIRoot::Instance()->In(kGainStays, [popup = expGainPopup] {
    if (popup) popup->SetActive(false);
  });
  gain = 0;
}

void UIResourceBar::CountTap() {
  if (++cheatNum < kSecretTaps || !gameSettings().Flag(SettingNames::Developer)) return;
  cheatNum = 0;
  GameFlow::OpenWnd<DevPanelWnd>();
}

}  // namespace skip
