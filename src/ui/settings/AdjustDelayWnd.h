#pragma once

#include "ui/windows/Window.h"

namespace skip {

class MusicAdjustmentPanel;

// The timing of the music: by a slider, or by tapping along.
class AdjustDelayWnd : public WindowBase<AdjustDelayWnd> {
 protected:
  void OnCreate() override;
  void OnClose() override;
  void OnActive() override;
  void OnDeactive() override { SetCanStart(false); }

 private:
  void Initialize();
  void SetCanStart(bool can) const;
  void ShowPanel(bool taps);
  MusicAdjustmentPanel& Panel(bool taps) const;
  bool byTaps = false;
};

}  // namespace skip
