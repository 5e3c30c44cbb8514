#include "ui/popups/HouseCardWnd.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/adverts/HouseCards.h"
#include "shell/TextKeys.h"
#include "shell/doors/Screens.h"

namespace skip {

static const RegisteredWindow<HouseCardWnd> window{"HouseCardWnd"};
static const Registered<HouseCardView> view{"HouseCardView",
                                            {
                                                Field("rings", &HouseCardView::rings),
                                                Field("timeLeft", &HouseCardView::timeLeft),
                                                Field("seconds", &HouseCardView::seconds),
                                                Field("words", &HouseCardView::words),
                                                Field("leave", &HouseCardView::leave),
                                            }};

HouseCardWnd& HouseCardWnd::Instance() { return engine().Own<HouseCardWnd>(); }

void HouseCardWnd::Open() {
  if (const Template card = engine().templates->Load("ui/HouseCardWnd"))
    root = &card->Instantiate();
}

void HouseCardWnd::Close() {
  if (root) root->Destroy();
}

void HouseCardView::OnCreated() {
  words->SetText(screens().Text(TextKeys::HouseCard));
  leave->Get<Button>()->clicked.Add(*this, [] { HouseCards::Instance().Leave(); });
  AlphaGroup& all = *object().Get<AlphaGroup>();
  all.alpha = 0;
  Animate(all, all.alpha, 1, 0.3f);

  constexpr float kSpread = 3.6f;  // seconds from the pebble's touch to still water
  const float pause = kSpread / static_cast<float>(rings->ChildCount());
  for (Object* ring : rings->Children()) {
    const float delay = pause * static_cast<float>(ring->SiblingIndex());
    Image& image = *ring->Get<Image>();
    ring->SetLocalScale(0);
    ScaleTo(*ring, 1, kSpread).Delay(delay).In(Ease::OutQuad).Loop();
    Animate(
        image, [] { return 0.9f; }, [&image](float alpha) { image.SetAlpha(alpha); }, 0, kSpread)
        .Delay(delay)
        .In(Ease::Linear)
        .Loop();
  }
}

void HouseCardView::OnFrame() {
  const float left = HouseCards::Instance().SecondsLeft();
  timeLeft->SetFillAmount(left / HouseCards::kLength);
  seconds->SetText(std::to_string(static_cast<int>(std::ceil(left))));
}

}  // namespace skip
