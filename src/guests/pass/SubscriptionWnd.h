#pragma once

#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

// The evening pass: until the day ends all songs and pebbles are open, revives are
// free, and nobody is shown an advert. Four quiet pauses earn it.
class SubscriptionWnd : public WindowBase<SubscriptionWnd>, public AdRewardReceiver {
 public:
  // A card leads there, which the statistics know by this name.
  static void OpenFrom(std::string_view card);
  void OnAdRewarded() override;
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;

 private:
  void ShowProgress();
  bool asking = false;
};

}  // namespace skip
