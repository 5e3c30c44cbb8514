#include "ui/popups/HouseCardWnd.h"

#include "engine/core/Tween.h"
#include "engine/ui/Image.h"
#include "services/adverts/HouseCards.h"
#include "shell/core/UpdateDispatcher.h"

namespace skip {

static const RegisteredWindow<HouseCardWnd> registered{"HouseCardWnd"};

namespace {
constexpr float kWaits = 0.2f;  // seconds, while what was there goes
}

void HouseCardWnd::OnCreate() {
  // In the root layer it lies above what keeps all other touches back.
  WinStyle = WindowStyle::InRootLayer | WindowStyle::CullingMask;
  OnClick("leave", [] { HouseCards::Instance().Leave(); });
  UpdateDispatcher::Attach(WndObject())->OnUpdate.Add(*this, [this] { CountDown(); });
  FadeShow().Delay(kWaits);
  Camera* main = Camera::Main();
  if (!main || !main->IsEnabled()) return;
  scene = main;
  scene->SetEnabled(false);
}

void HouseCardWnd::OnClose() {
  if (scene) scene->SetEnabled(true);
}

void HouseCardWnd::CountDown() {
  const float left = HouseCards::Instance().SecondsLeft();
  Need<Image>("timeLeft").SetFillAmount(left / HouseCards::Instance().Length());
  SetText("seconds", std::to_string(CeilToInt(left)));
}

}  // namespace skip
