#pragma once

#include "data/tables/SongTable.h"
#include "shell/prefs/Saved.h"
#include "ui/windows/Window.h"

namespace skip {

// Once ever, on the way home from a result: the same song again, on its hard road?
class HardModeTipWnd : public WindowBase<HardModeTipWnd> {
 public:
  void InitData(const SongRef& shown);
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }

 protected:
  void OnCreate() override;

 private:
  void OnLaterClick();
  void OnChallengeClick();
  SongRef song;
};

// Stands on the result and shows the tip when it is due.
class HardModeTip : public Component {
 public:
  void OnCreated() override;

 private:
  bool TryPopHardModeTip();
  Saved<int> hasPopMoreHardModeTip{"hasPopMoreHardModeTip", 0};
  SavedDay LastPopMoreHardModeTip{"LastPopMoreHardModeTip", kLongAgo};
};

}  // namespace skip
