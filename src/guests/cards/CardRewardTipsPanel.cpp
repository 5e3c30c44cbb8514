/*
 * Fades in the tips one by one and after them the way out. The timer and the taps both go through
 * Reveal() and share step, so a tap brings the next line sooner and the timer carries on from
 * there.
 */
#include "guests/cards/CardRewardTipsPanel.h"

#include "engine/ui/Groups.h"
#include "engine/ui/UiTweens.h"
#include "shell/core/Reports.h"

namespace skip {

static const Registered<CardRewardTipsPanel> registered{"CardRewardTipsPanel"};

void CardRewardTipsPanel::Initialize() {
  OnClick("nextTip", [this] {
    if (step > kTips)
      Leave();
    else
      Reveal();
  });
  OnClick("closeTips", [this] { Leave(); });
}

void CardRewardTipsPanel::Leave() {
  Reports::Event("cards_tips_close");
  Hide();
}

void CardRewardTipsPanel::OnEnabled() {
  EnsureInitialized();
  Reports::Event("cards_tips");
  step = 0;
  for (int tip = 0; tip < kTips; ++tip) SetShown("tip" + std::to_string(tip), false);
  SetShown("closeTips", false);
  Run(RevealAll());
}

Sequence CardRewardTipsPanel::RevealAll() {
  while (step <= kTips) {
    co_await Seconds{0.5f};
    Reveal();
  }
}

void CardRewardTipsPanel::Reveal() {
  if (step > kTips) return;
  // With five tips, steps 0 to 4 bring a tip and step 5 brings closeTips. At 6 all stand, and the
  // next tap on nextTip leaves.
  Object& next = Need(step < kTips ? "tip" + std::to_string(step) : "closeTips");
  ++step;
  next.SetActive(true);
  AlphaGroup& group = *next.Get<AlphaGroup>();
  group.alpha = 0;
  FadeTo(group, 1, 0.5f);
}

}  // namespace skip
