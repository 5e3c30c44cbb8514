/*
 * Binds the small widgets shared by all screens. The return button calls the active window if it
 * implements IReturnClickHandler, and reports the tap either way. The click mask starts its
 * countdown each time it is enabled, and the frame counter and language stepper write into named
 * controls.
 */
#include "ui/widgets/CommonWidgets.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "shell/core/Reports.h"
#include "shell/debug/ShowFPS.h"
#include "shell/util/MathUtil.h"
#include "ui/text/LanguageManager.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<UICommonReturn> registeredReturn{"UICommonReturn"};
static const Registered<UIMask> registeredMask{"UIMask"};
static const Registered<UIClickMask> registeredClickMask{
    "UIClickMask", {Field("MaxDelayTime", &UIClickMask::MaxDelayTime)}};
static const Registered<UIFps> registeredFps{"UIFps"};
static const Registered<UIHLX> registeredLanguages{"UIHLX"};

void UICommonReturn::Initialize() {
  OnClick("button", [] {
    if (auto* window = dynamic_cast<IReturnClickHandler*>(WindowManager::ActiveWindow()))
      window->OnReturnClick();
    Reports::Event(AnalyticsEventId::btn_back);
  });
}

void UIClickMask::OnEnabled() {
  In(MaxDelayTime, [this] { object().SetActive(false); });
}

void UIFps::Initialize() {
  // The counter keeps this callback and may outlast the widget, so it holds a Ref and checks it
  // before each use.
  if (auto* counter = engine().world->FindComponent<ShowFPS>())
    counter->show = [self = Ref(this)](const std::string& rate) {
      if (self) self->SetText("rate", rate);
    };
}

void UIHLX::Initialize() {
  OnClick("previous", [this] { Step(-1); });
  OnClick("next", [this] { Step(1); });
  SetText("language", gameState().Language.Get());
}

void UIHLX::Step(int by) {
  const std::vector<std::string>& all = LanguageManager::Instance().SupportedList();
  const auto now = std::find(all.begin(), all.end(), gameState().Language.Get());
  const auto count = static_cast<int>(all.size());
  // A language missing from the list starts at -1 going forward, so "next" gives index 0. Going
  // back it starts at 0, and 0 - 1 = -1 has to be wrapped by Mod to the last entry, as at() would
  // throw on it.
  const int index = now == all.end() ? (by < 0 ? 0 : -1) : static_cast<int>(now - all.begin());
  gameState().Language = all.at(MathUtil::Mod(index + by, count));
  SetText("language", gameState().Language.Get());
  LanguageManager::Instance().InitLanguage();
}

}  // namespace skip
