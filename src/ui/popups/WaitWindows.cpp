/*
 * Two windows for waiting: one shows a percentage, the other is little more than a timer that its
 * opener polls.
 */
#include "ui/popups/WaitWindows.h"

#include "hub/Global.h"
#include "shell/debug/Commands.h"
#include "ui/text/Amount.h"

namespace skip {

static const RegisteredWindow<EmptyForLoadingWnd> registeredLoading{"EmptyForLoadingWnd"};
static const RegisteredCommand busy{78, "busy", EmptyForLoadingWnd::CountTo};
static const RegisteredWindow<AdWaitWnd> registeredWait{"AdWaitWnd"};

void EmptyForLoadingWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal;
  Progress(0);
}

void EmptyForLoadingWnd::Progress(int percent) {
  SetShown("percent", percent >= 1);
  SetText("percent", PercentText(percent));
}

void EmptyForLoadingWnd::CountTo(int seconds) {
  Global::ShowLoadingStart();
  // Sets up all 100 delays at once: for 5 seconds, 1 % comes after 0.05 s, 50 % after 2.5 s and
  // 100 % after 5 s, which also ends the loading.
  for (int percent = 1; percent <= 100; ++percent)
    Instance().In(static_cast<float>(seconds * percent) / 100, [percent] {
      Instance().Progress(percent);
      if (percent == 100) Global::ShowLoadingEnd();
    });
}

void AdWaitWnd::Show(float seconds) {
  AdWaitWnd& window = Instance();
  window.Open();
  // The callback is empty because only the handle matters: NeedClose asks whether it is still
  // pending.
  window.countDown = window.In(seconds, [] {});
}

bool AdWaitWnd::NeedClose() { return !Exist() || !Instance().countDown.Pending(); }

void AdWaitWnd::SetClose() {
  if (auto* open = GetWindow()) open->Close();
}

}  // namespace skip
