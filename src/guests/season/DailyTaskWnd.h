#pragma once

#include "guests/season/ChristmasData.h"
#include "shell/core/TimeEventManager.h"
#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

// What there is to do today. Each task brings snowflakes; when all are done, a
// house card opens the gift box.
class DailyTaskWnd : public WindowBase<DailyTaskWnd>,
                     public AdRewardReceiver,
                     public DailyRefreshListener {
 public:
  void OnAdRewarded() override;
  void OnDailyRefresh() override;  // new tasks

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;

 private:
  void ShowTasks();
  void Share();
  void AskFor(RewardAdType purpose);
  void OpenBox();

  RewardAdType asked = RewardAdType::NONE;
};

}  // namespace skip
