#include "ui/popups/HouseCardWnd.h"

#include <cmath>

#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTweens.h"
#include "services/adverts/HouseCards.h"
#include "shell/core/UpdateDispatcher.h"
#include "ui/windows/UIRoot.h"

namespace skip {

static const RegisteredWindow<HouseCardWnd> registered{"HouseCardWnd"};

namespace {
constexpr float kFade = 0.3f;
}

void HouseCardWnd::OnCreate() {
  WinStyle = WindowStyle::InRootLayer;  // above what keeps all other touches back
  OnClick("leave", [] { HouseCards::Instance().Leave(); });
  UpdateDispatcher::Attach(WndObject())->OnUpdate.Add(*this, [this] { CountDown(); });
  Alpha().alpha = 0;
  FadeTo(Alpha(), 1, kFade).Delay(kFade);
  FadeOthers(0);
  Camera* main = Camera::Main();
  if (!main || !main->IsEnabled()) return;
  scene = main;
  scene->SetEnabled(false);
}

void HouseCardWnd::OnClose() {
  if (scene) scene->SetEnabled(true);
  FadeOthers(1);
}

void HouseCardWnd::FadeOthers(float alpha) {
  for (int layer = 0; layer < static_cast<int>(ECanvasLayer::unknown); ++layer) {
    Object& screens = UIRoot::Instance()->SafeLayer(static_cast<ECanvasLayer>(layer));
    auto* group = screens.Get<AlphaGroup>();
    FadeTo(group ? *group : screens.Add<AlphaGroup>(), alpha, kFade);
  }
}

void HouseCardWnd::CountDown() {
  const float left = HouseCards::Instance().SecondsLeft();
  Need<Image>("timeLeft").SetFillAmount(left / HouseCards::Instance().Length());
  SetText("seconds", std::to_string(static_cast<int>(std::ceil(left))));
}

}  // namespace skip
