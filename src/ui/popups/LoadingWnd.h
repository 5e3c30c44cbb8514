#pragma once

#include "ui/windows/Window.h"

namespace skip {

// Covers the screen while a song gets ready: its cover, its evening and a tip, another one
// each time. Only where it takes long, a bar says how far it is.
class LoadingWnd : public WindowBase<LoadingWnd> {
 public:
  void UpdateProgress(int value);                           // up to 100; the bar never falls
  void StarCoutrineScence();                                // fills the bar in steps
  void ShowReturn(bool show) { SetShown("return", show); }  // the way home

 protected:
  void OnCreate() override;
  void OnShow() override;
  void OnHide() override;
  void OnClose() override { fillRoutine.Stop(); }

 private:
  void ShowNumber(int value);
  static Sequence FillSequence(Ref<LoadingWnd> window);
  SequenceHandle fillRoutine;
  DelayHandle slow;
  std::vector<int> tipTurns;  // those that come next, the last one first
};

}  // namespace skip
