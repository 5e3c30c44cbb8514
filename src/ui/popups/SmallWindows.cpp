#include "ui/popups/SmallWindows.h"

#include "shell/GameConst.h"
#include "shell/core/GameLog.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/popups/MessageBoxWnd.h"

namespace skip {

static const RegisteredWindow<LockedSongInfoWnd> registeredLocked{"LockedSongInfoWnd"};
static const RegisteredWindow<NoNetworkWnd> registeredNetwork{"NoNetworkWnd"};
static const RegisteredWindow<TextTipWnd> registeredTip{"TextTipWnd"};
static const RegisteredWindow<PlainMenuWnd> registeredPlain{"PlainMenuWnd"};
static const RegisteredWindow<HomeModelWnd> registeredModel{"HomeModelWnd"};

namespace {
constexpr int kPage = WindowStyle::ShowResources | WindowStyle::Background | WindowStyle::MainMenu |
                      WindowStyle::Return;
}

void LockedSongInfoWnd::OnCreate() {
  ScaleShow();
  for (const char* control : {"close", "veil"}) OnClick(control, [this] { Close(); });
  OnClick("toSongs", [this] {
    if (MainUIWnd::Exist()) MainUIWnd::Instance().SetBackToTop();
    Close();
  });
}

void NoNetworkWnd::OnCreate() {
  ScaleShow();
  for (const char* control : {"ok", "veil"}) OnClick(control, [this] { Close(); });
}

void TextTipWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal;
  ScaleShow();
  for (const char* control : {"cancel", "veil"}) OnClick(control, [this] { XFadeClose(); });
}

void PlainMenuWnd::OnCreate() { WinStyle = kPage; }

void HomeModelWnd::OnCreate() {
  WinStyle = kPage;
  OnClick("first", [] {
    MessageBoxWnd::Show({.content = FormatText("{0} / {1}", GameConst::AppVersion, "home")});
  });
  for (const char* control : {"second", "third"})
    OnClick(control, [control] { GameLog::Debug("The {0} way", control); });
}

}  // namespace skip
