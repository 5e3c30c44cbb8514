#pragma once

#include <deque>

#include "engine/core/Schedule.h"
#include "engine/ui/Pointer.h"
#include "ui/settings/MusicAdjustmentPanel.h"

namespace skip {

// Timing by hand: the player taps along, sees where the taps fall, and moves the
// mark there in steps. Taps alone change nothing; the panel says how steady they
// are, and so how far to trust them.
class NewMusicAdjustmentPanel : public MusicAdjustmentPanel, public PressTaker {
 public:
  Ref<Object> preLine;      // where the last tap fell
  Ref<Object> minus, plus;  // a step each; held, they go on
  Ref<Text> steadyText;
  float step = 0.01f, beat = 1;  // seconds; between two tones of the clip

  // Seconds between the outermost of the last taps, wherever in the beat they fell.
  float Spread() const;

  void OnCreated() override;
  void OnPress(const PointerEvent&) override;
  void OnRelease(const PointerEvent&) override {}

 private:
  void BindStep(Object& button, float by);
  std::deque<float> taps;  // times in the clip
  DelayHandle going;
};

}  // namespace skip
