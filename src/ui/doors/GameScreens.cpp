/*
 * Connects two abstract interfaces, Screens and SongScreens, to the concrete windows, so that
 * callers need to know only the interfaces. Nearly every method passes its call on to one window
 * or manager. Those that need the UI root, the in-game window or the loading window check for it
 * first and do without it if it is absent. Two constants at namespace scope tie each interface to
 * its implementation.
 */
#include "gameplay/SongScreens.h"
#include "shell/doors/Screens.h"
#include "ui/ingame/InGameWnd.h"
#include "ui/ownsongs/SongImportReceiver.h"
#include "ui/popups/HintBoxWnd.h"
#include "ui/popups/LoadingWnd.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/popups/TipsWnd.h"
#include "ui/result/SongOutcome.h"
#include "ui/text/LanguageManager.h"
#include "ui/widgets/CommonWidgets.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {

namespace {

// What the rooms below the screens ask for, answered by the real ones. They may
// run without any.
class GameScreens : public Screens {
  void InitLanguage() override { LanguageManager::Instance().InitLanguage(); }
  void CreateCommonComponent() override {
    // Without a UI root there is nothing to create the components in, so the call does nothing.
    if (UIRoot* root = UIRoot::Instance()) root->CreateCommonComponent();
  }

  std::string Text(std::string_view key) override { return Localization::Name(key); }
  void ShowToast(const std::string& text, float seconds, float higher) override {
    HintBoxWnd::Show(text, seconds, higher);
  }
  void SetTips(const std::string& text) override { TipsWnd::Instance().SetText(text); }
  void ShowMessage(const std::string& text, std::function<void()> onOk) override {
    // With no root nobody could press OK, so the callback runs at once; a caller that waits for it
    // would otherwise never go on. It must therefore be prepared for onOk to run before
    // ShowMessage returns.
    if (!UIRoot::Instance()) return onOk();
    MessageBoxWnd::Show({.content = text, .buttons = ButtonStyle::OK, .onOk = std::move(onOk)});
  }

  IWindow* ActiveWindow() override { return WindowManager::ActiveWindow(); }
  void ClearStage() override { WindowManager::ClearStage(); }
  void SetInputMask(bool on) override {
    const UIRoot* root = UIRoot::Instance();
    // Both the root and its mask may be absent, and the request is then dropped rather than kept
    // for later.
    if (root && root->Mask()) root->Mask()->EnableMask(on);
  }
  void ShowFirstTab() override {
    if (UIRoot* root = UIRoot::Instance()) root->MainMenu().SetToggle(MainMenuTab::LEVEL);
  }
};
const Behind<Screens, GameScreens> screensDoor;

class GameSongScreens : public SongScreens {
  void PauseEvent() override {
    // The window decides whether a pause is possible; without one the event is lost.
    if (auto* display = InGameWnd::GetWindow()) display->PauseEvent();
  }

  void SettleRun(const SongRef& song) override { SongOutcome::Settle(song); }

  // Progress, filling up and the return button all go through WhileLoading, so a report that comes
  // after the loading window has closed is harmless.
  void UpdateProgress(int percent) override { WhileLoading(&LoadingWnd::UpdateProgress, percent); }
  void FillUp() override { WhileLoading(&LoadingWnd::StarCoutrineScence); }
  void ShowReturn(bool show) override { WhileLoading(&LoadingWnd::ShowReturn, show); }

  bool LaysNewRoad(const SongData& song) override {
    return SongImportReceiver::Instance().TakeRecordedAnew(song);
  }

  template <class Action, class... Args>
  static void WhileLoading(Action action, Args... args) {
    // Action is a pointer to a member of LoadingWnd, called on the window if there is one.
    // UpdateProgress(40) thus becomes loading->UpdateProgress(40).
    if (auto* loading = LoadingWnd::GetWindow()) (loading->*action)(args...);
  }
};
const Behind<SongScreens, GameSongScreens> songScreensDoor;

}  // namespace

}  // namespace skip
