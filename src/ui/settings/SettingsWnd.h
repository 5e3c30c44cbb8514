#pragma once

#include "ui/windows/Window.h"

namespace skip {

// The third tab: how the game sounds, looks, steers and speaks. Each row does
// what it says at once, and is kept. What this machine has nothing behind is
// not shown.
class SettingsWnd : public WindowBase<SettingsWnd> {
 public:
  void ResetAll();  // shows anew what other windows may have changed

 protected:
  void OnCreate() override;
  void OnActive() override;

 private:
  void BindSwitches();
  void BindVolumes();
  void BindWays();

  void OnMusicToggle();
  void OnSoundToggle();
  void OnHitSoundToggle();
  void OnVibrateToggle();
  void OnVisualEffectToggle();
  void VisualEffectTurn();  // once that is agreed to
  void OnTutorialResetToggle();

  void ShowSwitch(std::string_view row, bool on) const;
};

}  // namespace skip
