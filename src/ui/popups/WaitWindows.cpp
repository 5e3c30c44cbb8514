#include "ui/popups/WaitWindows.h"

namespace skip {

static const RegisteredWindow<EmptyForLoadingWnd> registeredLoading{"EmptyForLoadingWnd"};
static const RegisteredWindow<AdWaitWnd> registeredWait{"AdWaitWnd"};

void EmptyForLoadingWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal;
  Progress(0);
}

void EmptyForLoadingWnd::Progress(int percent) {
  SetShown("percent", percent >= 1);
  SetText("percent", std::to_string(percent) + " %");
}

void AdWaitWnd::Show(float seconds) {
  AdWaitWnd& window = Instance();
  window.Open();
  window.countDown = window.In(seconds, [] {});
}

bool AdWaitWnd::NeedClose() { return !Exist() || !Instance().countDown.Pending(); }

void AdWaitWnd::SetClose() {
  if (Exist()) Instance().Close();
}

}  // namespace skip
