#pragma once

#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

// A shorter offer after a fall: six seconds and one way on, a quiet card. The way
// out shows up after two of them. Now and then an advert comes first, where there are any.
class AdReviveWnd : public WindowBase<AdReviveWnd>, public AdRewardReceiver {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Common; }
  void OnAdRewarded() override;

 protected:
  void OnCreate() override;
  void OnShow() override;  // the evening pass may lie over it meanwhile
  void OnClose() override;

 private:
  void ShowOpeningAdvert();
  void ShowContinueOnly();
  void RestartCountDown();
  Sequence CountDown();
  void OnClickContinue();
  void ReplayAfterAdvert();
  void OnBack();
  void Revive();

  float offer = 6, left = 0;  // seconds
  SequenceHandle mIeCountDown;
  bool asked = false;  // the run waits for a card or an advert
};

}  // namespace skip
