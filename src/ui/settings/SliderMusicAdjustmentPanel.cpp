#include "ui/settings/SliderMusicAdjustmentPanel.h"

#include <algorithm>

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
constexpr float kLeast = -0.4f, kMost = 0.6f;  // seconds
}

void MusicAdjustmentBlock::Hit() {
  if (!std::exchange(isHit, true)) Show(false);
}

void MusicAdjustmentBlock::Reshow() {
  isHit = false;
  Show(true);
}

void MusicAdjustmentBlock::Show(bool stone) {
  m_img->SetActive(stone);
  m_effect->SetActive(isHit);
}

void SliderMusicAdjustmentPanel::OnCreated() {
  MusicAdjustmentPanel::OnCreated();
  delaySlider->changed.Add(*this, [this](float value) { SetDelay(value + kLeast); });
}

void SliderMusicAdjustmentPanel::OnFrame() {
  MusicAdjustmentPanel::OnFrame();
  if (Time() >= MarkTime()) m_MusicAdjustmentBlock->Hit();
}

float SliderMusicAdjustmentPanel::Allowed(float seconds) const {
  return std::clamp(seconds, kLeast, kMost);
}

void SliderMusicAdjustmentPanel::OnDelay() { delaySlider->SetValue(Delay() - kLeast); }

}  // namespace skip
