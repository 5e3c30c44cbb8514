#include "ui/popups/HouseCardWnd.h"

#include <cmath>

#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTweens.h"
#include "services/adverts/HouseCards.h"
#include "shell/core/UpdateDispatcher.h"

namespace skip {

static const RegisteredWindow<HouseCardWnd> registered{"HouseCardWnd"};

void HouseCardWnd::OnCreate() {
  WinStyle = WindowStyle::InRootLayer;  // above what keeps all other touches back
  OnClick("leave", [] { HouseCards::Instance().Leave(); });
  UpdateDispatcher::Attach(WndObject())->OnUpdate.Add(*this, [this] { CountDown(); });
  Alpha().alpha = 0;
  FadeTo(Alpha(), 1, 0.3f);
}

void HouseCardWnd::CountDown() {
  const float left = HouseCards::Instance().SecondsLeft();
  Need<Image>("timeLeft").SetFillAmount(left / HouseCards::kLength);
  SetText("seconds", std::to_string(static_cast<int>(std::ceil(left))));
}

}  // namespace skip
