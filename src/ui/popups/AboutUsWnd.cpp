/*
 * Fills a window with the app's version and with rows for web pages and a shortcut. Rows for pages
 * show only if their setting has text.
 */
#include "ui/popups/AboutUsWnd.h"

#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/GameSettings.h"
#include "shell/TextKeys.h"
#include "shell/core/Reports.h"
#include "shell/device/SDKManager.h"

namespace skip {

static const RegisteredWindow<AboutUsWnd> registered{"AboutUsWnd"};

// Static and bound to the given Controls, so that other screens with these two rows can use it;
// OnCreate passes the window itself.
void AboutUsWnd::BindPages(const Controls& screen) {
  screen.SetShown("privacy", !gameSettings().Text(SettingNames::PrivacyPolicy).empty());
  screen.SetShown("terms", !gameSettings().Text(SettingNames::TermsOfService).empty());
  screen.OnClick("privacy", [] {
    GameFlow::Privacy();
    Reports::Event(AnalyticsEventId::btn_setting_policy);
  });
  screen.OnClick("terms", [] {
    GameFlow::TermOfService();
    Reports::Event(AnalyticsEventId::btn_setting_termofservice);
  });
}

void AboutUsWnd::OnCreate() {
  WinStyle = WindowStyle::Background | WindowStyle::HideResources;
  SetWords("version", TextKeys::Version, GameConst::AppVersion);
  OnClick("close", [this] { Close(); });
  SetShown("website", !gameSettings().Text(SettingNames::AboutPage).empty());
  BindPages(*this);
  SetShown("shortcut", !SDKManager::Instance().CurrentActivity().HasShortcut());
  OnClick("website", GameFlow::AboutUs);
  OnClick("shortcut", [this] {
    const bool made = AndroidTool::CreatShortCut();
    // After a failure the row stays, so that the player can try again; once the shortcut is made
    // there is nothing left to do.
    SetShown("shortcut", !made);
    GameFlow::ShowToast(made ? TextKeys::ShortcutMade : TextKeys::ShortcutFailed);
  });
}

}  // namespace skip
