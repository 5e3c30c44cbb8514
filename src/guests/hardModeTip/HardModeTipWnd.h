#pragma once

#include "shell/prefs/Saved.h"
#include "ui/windows/Window.h"

namespace skip {

class SongData;

// Once ever, on the way home from a result: the same song again, on its hard road?
class HardModeTipWnd : public WindowBase<HardModeTipWnd> {
 public:
  void InitData(const SongData& song);
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }

 protected:
  void OnCreate() override;

 private:
  void OnLaterClick();
  void OnChallengeClick();
};

// Stands on the result and shows the tip when it is due.
class HardModeTip : public Component {
 public:
  void OnCreated() override;

 private:
  bool TryPopHardModeTip();
  // Whoever has played a hard road needs no tip.
  Saved<int> canPopMoreHardModeTip{"canPopMoreHardModeTip", 1};
  Saved<int> hasPopMoreHardModeTip{"hasPopMoreHardModeTip", 0};
  SavedDay LastPopMoreHardModeTip{"LastPopMoreHardModeTip", kLongAgo};
};

}  // namespace skip
