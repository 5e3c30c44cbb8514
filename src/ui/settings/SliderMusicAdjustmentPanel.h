#pragma once

#include "engine/ui/Slider.h"
#include "ui/settings/MusicAdjustmentPanel.h"

namespace skip {

// A stone that bursts when the line reaches it, and comes back with the next round.
class MusicAdjustmentBlock : public Component {
 public:
  Ref<Object> m_img, m_effect;  // the stone, and its burst
  void Hit();
  void Reshow();
  void OnCreated() override { Show(false); }

 private:
  void Show(bool stone);
  bool isHit = false;
};

// Timing by eye and ear: a slider moves the stone until it bursts on the beat
// that is heard.
class SliderMusicAdjustmentPanel : public MusicAdjustmentPanel {
 public:
  Ref<Slider> delaySlider;  // from 0 to 1
  Ref<MusicAdjustmentBlock> m_MusicAdjustmentBlock;

  void OnCreated() override;
  void OnFrame() override;

 protected:
  void OnDelay() override;
  void OnRound() override { m_MusicAdjustmentBlock->Reshow(); }

 private:
  float Shown() const;  // by the slider
};

}  // namespace skip
