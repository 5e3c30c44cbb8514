/*
 * Sets up six small windows, mostly by choosing a WinStyle and tying buttons to a close.
 * LockedSongInfoWnd also needs its song through InitData, and can lead on to the song list. The
 * last three are menu pages that share their style flags.
 */
#include "ui/popups/SmallWindows.h"

#include "data/tables/SongData.h"
#include "engine/ui/Image.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "shell/core/GameLog.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/parts/LongPressButton.h"
#include "ui/popups/HintBoxWnd.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const RegisteredWindow<LockedSongInfoWnd> registeredLocked{"LockedSongInfoWnd"};
static const RegisteredWindow<NoNetworkWnd> registeredNetwork{"NoNetworkWnd"};
static const RegisteredWindow<TextTipWnd> registeredTip{"TextTipWnd"};
static const RegisteredWindow<ActivityWnd> registeredActivity{"ActivityWnd"};
static const RegisteredWindow<PlainMenuWnd> registeredPlain{"PlainMenuWnd"};
static const RegisteredWindow<HomeModelWnd> registeredModel{"HomeModelWnd"};

namespace {
constexpr int kMenu = WindowStyle::ShowResources | WindowStyle::Background | WindowStyle::MainMenu;
// Goes with the pages that implement IReturnClickHandler; ActivityWnd does not, and takes kMenu.
constexpr int kPage = kMenu | WindowStyle::Return;
}  // namespace

void LockedSongInfoWnd::OnCreate() {
  WinStyle = WindowStyle::Background;
  ScaleShow();
  OnClick("close", [this] { Close(); });
  OnClick("toSongs", [] {
    GameFlow::OpenWnd<MainUIWnd>();  // from the songs below a result
    // MainUIWnd is opened before this sweep and still used after it, so the order matters.
    WindowManager::CloseAll<MainUIWnd>();
    MainUIWnd::Instance().SetBackToTop(true);
  });
}

void LockedSongInfoWnd::InitData(const SongData& song) {
  // Crowns count only if the second unlock number is above 0: a song of lock type Crowns with 0
  // there gets the words about the level, and the star. Otherwise the icon keeps the picture it
  // came with.
  const bool crowns = song.LockType() == SongLockType::Crowns && song.GetUnlockNum(1) > 0;
  SetWords("hint", crowns ? TextKeys::SongWantsCrowns : TextKeys::SongWantsLevel,
           song.GetUnlockNum(0));
  if (!crowns) Need<Image>("icon").SetSprite("starBig");
}

void NoNetworkWnd::OnCreate() {
  WinStyle = WindowStyle::IgnoreBlur | WindowStyle::Notice;
  ScaleShow();
  for (const char* control : {"ok", "veil"}) OnClick(control, [this] { Close(); });
}

void TextTipWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal | WindowStyle::IgnoreBlur;
  ScaleShow();
  for (const char* control : {"cancel", "veil"}) OnClick(control, [this] { XFadeClose(); });
}

void ActivityWnd::OnCreate() { WinStyle = kMenu; }
void PlainMenuWnd::OnCreate() { WinStyle = kPage; }

void HomeModelWnd::OnCreate() {
  WinStyle = kPage;
  OnClick("first", [] { MessageBoxWnd1::Show("home", std::string(GameConst::AppVersion)); });
  // Capturing the bare pointer is enough, as string literals live as long as the program.
  for (const char* control : {"second", "third"})
    OnClick(control, [control] { GameLog::Debug("The {0} way", control); });
  LongPressButton& third = Need<LongPressButton>("third");
  // These three come in addition to the log entry that OnClick has just tied to the same button.
  third.onClick.Add(third, [] { HintBoxWnd::Show("a click"); });
  third.onDoubleClick.Add(third, [] { HintBoxWnd::Show("two clicks"); });
  third.onPress.Add(third, [] { HintBoxWnd::Show("a long press"); });
}

}  // namespace skip
