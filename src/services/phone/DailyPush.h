#pragma once

#include "shell/core/ComponentSingleton.h"
#include "shell/prefs/Saved.h"

namespace skip {

// Reminds the player of the lake, at noon and in the evening, on machines that
// can. The next two are planned whenever the game is left or comes back.
class DailyPush : public ComponentSingleton<DailyPush> {
 public:
  void OnStarted() override;
  void OnPause(bool paused) override;

 private:
  void Plan(Saved<int>& reminder, int hour);
  void ForgetAll();

  Saved<int> UniversalPushID{"UniversalPushID", 0};  // noon
  Saved<int> MusicPushID{"MusicPushID", 0};          // evening
};

}  // namespace skip
