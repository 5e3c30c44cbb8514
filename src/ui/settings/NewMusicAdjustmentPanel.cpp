/*
 * Collects taps and tells how far apart they fall within the beat, while two buttons shift the
 * delay in steps. Both rest on the clip time and the mark of MusicAdjustmentPanel, whose OnCreated
 * runs before the set-up here. Taps are carried over from one round to the next, since Spread
 * compares their places in the beat and not their times.
 */
#include "ui/settings/NewMusicAdjustmentPanel.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Registered.h"
#include "shell/TextKeys.h"
#include "ui/text/LanguageManager.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

static const Registered<NewMusicAdjustmentPanel, MusicAdjustmentPanel> registered{
    "NewMusicAdjustmentPanel",
    {Field("preLine", &NewMusicAdjustmentPanel::preLine),
     Field("minus", &NewMusicAdjustmentPanel::minus), Field("plus", &NewMusicAdjustmentPanel::plus),
     Field("steadyText", &NewMusicAdjustmentPanel::steadyText),
     Field("step", &NewMusicAdjustmentPanel::step), Field("beat", &NewMusicAdjustmentPanel::beat)}};

namespace {
constexpr std::size_t kTaps = 6;  // that count
constexpr std::size_t kEnough = 3;
constexpr float kSteady = 0.06f;                   // seconds between the outermost
constexpr float kHeldFor = 0.4f, kPeriod = 0.08f;  // before a held button goes on, and then
}  // namespace

void NewMusicAdjustmentPanel::OnCreated() {
  MusicAdjustmentPanel::OnCreated();
  preLine->SetActive(false);
  steadyText->SetText("");
  BindStep(*minus, -step);
  BindStep(*plus, step);
}

void NewMusicAdjustmentPanel::BindStep(Object& button, float by) {
  EventTriggerListener& finger = EventTriggerListener::Get(button);
  finger.onPointerDown = [this, by](const PointerEvent&) {
    AddDelay(by);
    // A button held for 0.6 seconds steps at once and again at 0.4, 0.48 and 0.56: 0.04 in all
    // with a step of 0.01.
    going = Every(kHeldFor, kPeriod, [this, by] { AddDelay(by); });
  };
  finger.onPointerUp = [this](const PointerEvent&) { going.Cancel(); };
}

void NewMusicAdjustmentPanel::OnPress(const PointerEvent&) {
  if (Time() < 0) return;  // nothing is heard yet
  preLine->SetActive(true);
  Place(*preLine, Time());
  taps.push_back(Time());
  if (taps.size() > kTaps) taps.pop_front();
  if (taps.size() < kEnough) return;
  const int apart = static_cast<int>(std::lround(Spread() * 1000));
  steadyText->SetText(Localization::Name(
      Spread() <= kSteady ? TextKeys::TimingSteady : TextKeys::TimingLoose, apart));
}

float NewMusicAdjustmentPanel::Spread() const {
  // Both begin at 0, which is the offset of the first tap from itself; without taps the result is
  // 0.
  float least = 0, most = 0;
  for (const float tap : taps) {
    // The distance from the nearest whole number of beats, at most half a beat either way. With a
    // beat of 1, taps at 1.02, 2.98 and 4.00 give 0, -0.04 and -0.02: a spread of 0.04, shown as
    // 40 and called steady.
    const float apart = std::remainder(tap - taps.front(), beat);
    least = std::min(least, apart);
    most = std::max(most, apart);
  }
  return most - least;
}

}  // namespace skip
