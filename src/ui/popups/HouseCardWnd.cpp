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
  SpreadRings();
}

// One after the other, as from a pebble that has just gone in.
void HouseCardWnd::SpreadRings() {
  constexpr float kSpread = 3.6f;  // seconds until the water is still
  const Object& rings = Need("rings");
  const float pause = kSpread / static_cast<float>(rings.ChildCount());
  for (Object* ring : rings.Children()) {
    const float delay = pause * static_cast<float>(ring->SiblingIndex());
    ring->SetLocalScale(0);
    ScaleTo(*ring, 1, kSpread).Delay(delay).In(Ease::OutQuad).Loop();
    FadeTo(*ring->Get<Image>(), 0, kSpread).Delay(delay).In(Ease::Linear).Loop();
  }
}

void HouseCardWnd::CountDown() {
  const float left = HouseCards::Instance().SecondsLeft();
  Need<Image>("timeLeft").SetFillAmount(left / HouseCards::kLength);
  SetText("seconds", std::to_string(static_cast<int>(std::ceil(left))));
}

}  // namespace skip
