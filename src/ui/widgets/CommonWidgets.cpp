#include "ui/widgets/CommonWidgets.h"

#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "shell/GameConst.h"
#include "shell/GameFlow.h"
#include "shell/core/Reports.h"
#include "shell/debug/ShowFPS.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<UICommonReturn> registeredReturn{"UICommonReturn"};
static const Registered<UIMask> registeredMask{"UIMask"};
static const Registered<UIClickMask> registeredClickMask{
    "UIClickMask", {Field("MaxDelayTime", &UIClickMask::MaxDelayTime)}};
static const Registered<UIFps> registeredFps{"UIFps"};

void UICommonReturn::Initialize() {
  OnClick("button", [] {
    GameFlow::PlaySound(GameConst::Sound_Click);
    if (auto* window = dynamic_cast<IReturnClickHandler*>(WindowManager::ActiveWindow()))
      window->OnReturnClick();
    Reports::Event(AnalyticsEventId::btn_back);
  });
}

void UIClickMask::OnEnabled() {
  In(MaxDelayTime, [this] { object().SetActive(false); });
}

void UIFps::Initialize() {
  if (auto* counter = engine().world->FindComponent<ShowFPS>())
    counter->show = [self = Ref(this)](const std::string& rate) {
      if (self) self->SetText("rate", rate);
    };
}

}  // namespace skip
