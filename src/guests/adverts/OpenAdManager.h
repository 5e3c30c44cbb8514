#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "shell/prefs/Saved.h"

namespace skip {

// Adverts at the start and when the player comes back to the game. Those that
// the game has sent away itself, by an advert say, are left in peace.
class OpenAdManager : public Component {
 public:
  void OnCreated() override;
  void OnPause(bool paused) override;

 private:
  bool CanShowOpenAd();
  void ShowOpenAd();

  Saved<bool> FirstOpenAdCheck{"Adverts.FirstOpenAdCheck", true};
  bool isLaunchGame = true;     // none has been offered in this run
  bool pauseOnOther = false;    // the game itself has caused this pause
  std::optional<double> left;   // real seconds, when the game was hidden
  float mResumeMinSeconds = 0;  // away for less is not worth one
};

}  // namespace skip
