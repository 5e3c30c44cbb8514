/*
 * Keeps the level, stars, gems and experience bar in step with the player's account. Gems and
 * stars are read anew on each UpdateResource, but the level is copied into shownLevel and moves on
 * only while the bar is active, so that a rise is celebrated where it can be seen. ShowExpText
 * handles the gain after a song separately, and the profile part leads to other windows.
 */
#include "ui/widgets/UIResourceBar.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/render/Animator.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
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
constexpr float kGainStays = 5, kFills = 0.6f, kFade = 0.3f;  // seconds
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
    ui.MainMenu().SetShopData();
    ShopWnd::Instance().ChangeBtnStay(ShopWnd::kPebbles);
    Reports::Event(AnalyticsEventId::btn_main_weapon,
                   {{"new", gameState().IsNewUser == 0 ? "true" : "false"}});
  });
}

void UIResourceBar::Initialize() {
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::UpdateResource, *this, &UIResourceBar::Refresh);
  messages.Listen(MessageNames::ShowExpText, *this, &UIResourceBar::ShowExpText);

  Profile = &UIWidget::Attach<UIProfile>(Need("profile"));
  const Held<PlayerAccount>& account = gameState().mAccount;
  // Set before the Watch calls, because Watch asks its getter for a value at once.
  shownLevel = levelAtHome = account->Level;
  level->Watch([this] { return shownLevel; });
  gem->Watch([account] { return account->Gem.Get(); });
  star->Watch([account] { return account->NewStar.Get(); });
  OnClick(star->object().Name(), [this] { CountTap(); });
  OnClick(gem->object().Name(), [this] {
    Reports::Event(AnalyticsEventId::btn_topdiamond);
    gem->AddGemOrStarTween();
  });
  ShowExpFill(0);
}

void UIResourceBar::Refresh() {
  if (!gameState().mAccount) return;
  for (const Ref<UIResourceItem>& counter : {gem, star}) counter->Refresh();
  // An inactive bar keeps the old level, so the next ShowLevel on it still notices the rise.
  if (object().IsActive()) ShowLevel();
  // A change of the account also breaks off the row of taps that CountTap counts.
  cheatNum = 0;
}

void UIResourceBar::ShowLevel() {
  const int reached = gameState().mAccount->Level;
  // Going from 4 to 5 plays the sound and shines; an equal or lower level only refreshes the
  // number and the bar.
  if (std::exchange(shownLevel, reached) < reached) {
    GameFlow::PlaySound(GameConst::Sound_LevelUp);
    ShineForLevel();
  }
  level->Refresh();
  ShowExpFill(kFills);
}

void UIResourceBar::ShineForLevel() {
  Animator& light = *Profile->object().Get<Animator>();
  // A shine still running is left to finish rather than started over.
  if (light.IsIn("shine") && light.NormalizedTime() < 1) return;  // it came home from a result
  SetWords("levelWords", TextKeys::UnlockAtLevel, shownLevel);
  FadeTo(*expGainPopup->Get<AlphaGroup>(), 0, kFade);
  light.Play("shine");
}

void UIResourceBar::ComeHome() {
  ShowLevel();
  // levelAtHome moves only here. If the rise from 4 to 5 was already shown elsewhere, ShowLevel
  // stays quiet, but 4 < 5 still shines once more; on the next visit both are 5.
  if (std::exchange(levelAtHome, shownLevel) < shownLevel) ShineForLevel();
}

float UIResourceBar::ExpFill() const {
  const PlayerAccount& account = *gameState().mAccount;
  const int needed = account.NeedUpExp;
  // Full when there is nothing left to gain, which also avoids dividing by zero, and when the
  // account is already past the level on show. Otherwise 30 of 120 gives 0.25, a width of 63 out
  // of 252.
  if (needed <= 0 || account.Level > shownLevel) return 1;
  return std::min(account.Exp / static_cast<float>(needed), 1.0f);
}

void UIResourceBar::ShowExpFill(float seconds) {
  Rect& bar = expBar->EnsureRect();
  // Runs from the present width, so a fill that comes during another goes on from where the bar
  // stands.
  Animate(
      *expBar, [&bar] { return bar.Width(); },
      [&bar](float width) {
        bar.SetSize({width, bar.Height()});
      },
      ExpFill() * kFullBar, seconds);
}

void UIResourceBar::ShowExpText() {
  ShowExpFill(kFills);
  // Several bars hear of it; the gain belongs to the one that is seen.
  float& gain = gameState().mAccount->AddExp;
  if (!object().IsActive() || gain == 0) return;
  expGainText->SetText("+" + AmountText(RoundToInt(gain)));
  AlphaGroup& popup = *expGainPopup->Get<AlphaGroup>();
  popup.alpha = 0;
  expGainPopup->SetActive(true);
  FadeTo(popup, 1, kFade);
  FadeTo(popup, 0, kFade).Delay(kGainStays);
  gain = 0;
}

void UIResourceBar::CountTap() {
  // The setting is read only from the eighth tap on. Without it the count is not reset here, but
  // by the next Refresh.
  if (++cheatNum < kSecretTaps || !gameSettings().Flag(SettingNames::Developer)) return;
  cheatNum = 0;
  GameFlow::OpenWnd<DevPanelWnd>();
}

}  // namespace skip
