/*
 * Turns a slider from 0 to 1 into a delay from -0.4 to 0.6 seconds, and bursts a stone when the
 * line reaches the mark. Delay and slider drive each other: the slider calls SetDelay, which calls
 * OnDelay, which sets the slider again.
 */
#include "ui/settings/SliderMusicAdjustmentPanel.h"

#include "engine/core/Registered.h"

namespace skip {

static const Registered<MusicAdjustmentBlock> registeredBlock{
    "MusicAdjustmentBlock",
    {Field("m_img", &MusicAdjustmentBlock::m_img),
     Field("m_effect", &MusicAdjustmentBlock::m_effect)}};
static const Registered<SliderMusicAdjustmentPanel, MusicAdjustmentPanel> registered{
    "SliderMusicAdjustmentPanel",
    {Field("delaySlider", &SliderMusicAdjustmentPanel::delaySlider),
     Field("m_MusicAdjustmentBlock", &SliderMusicAdjustmentPanel::m_MusicAdjustmentBlock)}};

namespace {
constexpr float kLeast = -0.4f;  // seconds, and a second more at its other end
}

void MusicAdjustmentBlock::Hit() {
  // Called in every frame once the mark is passed, but only the first call in a round does
  // anything. isHit has to be set before Show, which reads it.
  if (!std::exchange(isHit, true)) Show(false);
}

void MusicAdjustmentBlock::Reshow() {
  isHit = false;
  Show(true);
}

void MusicAdjustmentBlock::Show(bool stone) {
  m_img->SetActive(stone);
  // Not simply the opposite of the stone: before the first round neither is seen.
  m_effect->SetActive(isHit);
}

void SliderMusicAdjustmentPanel::OnCreated() {
  MusicAdjustmentPanel::OnCreated();
  delaySlider->changed.Add(*this, [this](float value) {
    // Ends the circle through OnDelay, and keeps a delay out of range: 0.8 is shown as 1, and a
    // report of 1 changes nothing. A drag to 0.473 gives a delay of 0.07 and puts the slider at
    // 0.47.
    if (value != Shown()) SetDelay(value + kLeast);
  });
}

void SliderMusicAdjustmentPanel::OnFrame() {
  MusicAdjustmentPanel::OnFrame();
  // After the base has moved the time on: at a new round it is back at -1, and the stone stays
  // whole until the mark.
  if (Time() >= MarkTime()) m_MusicAdjustmentBlock->Hit();
}

// What taps have found may lie beyond its end. That stays until somebody moves it.
float SliderMusicAdjustmentPanel::Shown() const { return Clamp01(Delay() - kLeast); }

void SliderMusicAdjustmentPanel::OnDelay() { delaySlider->SetValue(Shown()); }

}  // namespace skip
