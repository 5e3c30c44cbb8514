#pragma once

#include "shell/doors/Adverts.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// The way to more songs of one's own: after a quiet pause one looks for them in
// the music folder. Who wants no such pauses gets there at once.
class DIYSongTipsItem : public UIWidget, public AdRewardReceiver {
 public:
  void OnAdRewarded() override;

 protected:
  void Initialize() override;

 private:
  void BtnAdEnterClick();
};

}  // namespace skip
