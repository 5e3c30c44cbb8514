/*
 * Shows the number its getter returns and animates it on a change. Watch has to come before
 * Refresh, since calling the empty getter would throw. Refresh compares the new value with the
 * last one read and, if they differ, sends ResourceChanged and starts a run that passes through
 * ShowNumber, which records the number on show.
 */
#include "ui/widgets/UIResourceItem.h"

#include "engine/core/Engine.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "shell/MessageNames.h"
#include "shell/util/StringUtil.h"
#include "ui/text/Amount.h"

namespace skip {

static const Registered<UIResourceItem> registered{
    "UIResourceItem",
    {Field("icon", &UIResourceItem::icon), Field("valueText", &UIResourceItem::valueText)}};

namespace {
constexpr Color kChanged{0.36f, 0.88f, 0.9f, 1};
constexpr Color kResting{1, 1, 1, 1};
constexpr int kLong = 1000000;  // from here on it is written short, as 1.23M
constexpr float kRun = 0.8f;    // seconds for the number
constexpr float kPulse = 0.3f;  // for each step of the picture's pulse
}  // namespace

void UIResourceItem::Watch(ValueGetter value) {
  getter = std::move(value);
  curValue = getter();
  ShowNumber(static_cast<float>(curValue));
}

void UIResourceItem::Refresh() {
  const int previous = std::exchange(curValue, getter());
  if (previous == curValue) return;
  engine().messages->Send(MessageNames::ResourceChanged);
  run.Kill();
  // From zero the new value is set directly, without run or pulse.
  if (previous == 0) return ShowNumber(static_cast<float>(curValue));
  // Starts from shown, not from previous: a run from 100 to 200 stopped at 130 goes on from 130.
  run = Animate(
      *this, [this] { return shown; }, [this](float number) { ShowNumber(number); },
      static_cast<float>(curValue), kRun);
  AddGemOrStarTween();
}

void UIResourceItem::ShowNumber(float number) {
  shown = number;
  const int amount = RoundToInt(number);
  valueText->SetText(amount < kLong ? AmountText(amount) : StringUtil::FormatNumber(amount));
}

void UIResourceItem::AddGemOrStarTween() {
  ScaleTo(*icon, 0.6f, kPulse);
  ScaleTo(*icon, 1.4f, kPulse).Delay(kPulse);
  ScaleTo(*icon, 1, kPulse).Delay(2 * kPulse);
  valueText->SetColor(kChanged);
  ColorTo(*valueText, kResting, 1);
}

}  // namespace skip
