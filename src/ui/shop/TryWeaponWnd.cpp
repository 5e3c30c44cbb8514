/*
 * Shows one pebble on a stand and lets the player ask for a trial of it. Show picks the pebble and
 * opens the window, and ShowProgress draws the count, the clock and the button. It draws them
 * again when UpdataShop is sent or the clock runs out, so a trial that PebbleDeals grants appears
 * without a new call to Show.
 */
#include "ui/shop/TryWeaponWnd.h"

#include "engine/core/Messages.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "ui/parts/UI3DItem.h"
#include "ui/shop/PebbleDeals.h"
#include "ui/shop/UITryTime.h"

namespace skip {

static const RegisteredWindow<TryWeaponWnd> registered{"TryWeaponWnd"};

using enum AnalyticsEventId;

void TryWeaponWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::KeepOriginal + WindowStyle::Background;
  AnalyticHelper::QVFireEvent(show_diamondsword);
  OnClick("close", [this] {
    Saved<int>& refused = GameFlow::pebbleDays().TrialsRefused;
    // Closing while the pebble is lent sets the count back to 0; closing without a running trial
    // turns 2 into 3.
    refused = weapon && weapon->IsTrying() ? 0 : refused + 1;
    Close();
  });
  OnClick("try", [this] {
    AnalyticHelper::QVFireEvent(btn_diamondsword_try);
    PebbleDeals::Instance().Ask(weapon, PebbleDeals::Reward::Trial);
  });
  engine().messages->Listen(MessageNames::UpdataShop, Host(), [this] { ShowProgress(); });
  Need<UITryTime>("tryTime").SetTimeOverEvent([this] { ShowProgress(); });
}

void TryWeaponWnd::Show(int pebbleId) {
  weapon = WeaponTable::Instance().GetItem(pebbleId);
  // If the id names no pebble, the window stays unopened.
  if (!weapon) return;
  Open();
  Need<UI3DItem>("stand").SetObject(*weapon);
  SetWords("name", weapon->Name);
  ShowProgress();
}

void TryWeaponWnd::ShowProgress() {
  if (!weapon) return;
  if (weapon->IsUnlock() == 1) return Close();  // the last trial: it stays
  SetText("progress",
          FormatText("{0}/{1}", weapon->TryTimes().Get(), PebbleDeals::Needed(*weapon)));
  Need<UITryTime>("tryTime").SetTime(weapon);
  SetShown("try", !weapon->IsTrying());
}

}  // namespace skip
