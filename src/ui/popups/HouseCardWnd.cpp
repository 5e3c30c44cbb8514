#include "ui/popups/HouseCardWnd.h"

#include <cmath>

#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTweens.h"
#include "services/adverts/HouseCards.h"
#include "shell/core/UpdateDispatcher.h"

namespace skip {

static const RegisteredWindow<HouseCardWnd> registered{"HouseCardWnd"};

namespace {
constexpr float kFade = 0.3f;
}

void HouseCardWnd::OnCreate() {
  // In the root layer it lies above what keeps all other touches back.
  WinStyle = WindowStyle::InRootLayer | WindowStyle::CullingMask;
  OnClick("leave", [] { HouseCards::Instance().Leave(); });
  UpdateDispatcher::Attach(WndObject())->OnUpdate.Add(*this, [this] { CountDown(); });
  Alpha().alpha = 0;
  FadeTo(Alpha(), 1, kFade).Delay(kFade);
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
  SetText("seconds", std::to_string(static_cast<int>(std::ceil(left))));
}

}  // namespace skip
