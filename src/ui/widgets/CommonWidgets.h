#pragma once

#include "ui/widgets/UIWidget.h"

// What the UI root keeps for all screens.

namespace skip {

// A window that answers the common return button.
class IReturnClickHandler {
 public:
  virtual ~IReturnClickHandler() = default;
  virtual void OnReturnClick() = 0;
};

// The way back that windows with the style flag Return share.
class UICommonReturn : public UIWidget {
 protected:
  void Initialize() override;
};

// Covers all controls while something is on its way; the last call wins.
class UIMask : public UIWidget {
 public:
  void EnableMask(bool turn) { SetShown("blocker", turn); }
};

// Switches its object off after a while: a blocker that was forgotten does not
// lock the game for good.
class UIClickMask : public Component {
 public:
  float MaxDelayTime = 6;  // seconds
  void OnEnabled() override;
  void OnDisabled() override { CancelCalls(); }
};

// Frames a second, for developers.
class UIFps : public UIWidget {
 protected:
  void Initialize() override;
};

// Steps through the languages, to see every screen in each.
class UIHLX : public UIWidget {
 protected:
  void Initialize() override;

 private:
  void Step(int by);
};

}  // namespace skip
