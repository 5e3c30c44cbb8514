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
  bool IsDue();
  bool CanShowOpenAd();
  void Show();
  Sequence ComeBack();

  Saved<bool> FirstOpenAdCheck{"Adverts.FirstOpenAdCheck", true};
  const DateTime LastDate = Now();  // a clock that was set back before it is no good
  bool canShow = true;
  bool isLaunchGame = true;                   // the first one of this run may still come
  float waited = 0;                           // seconds for it
  bool pauseOnOther = false;                  // the game itself causes the next pause
  std::optional<DateTime> left;               // when the game was hidden
  std::chrono::seconds mResumeMinSeconds{0};  // away for less is not worth one
};

}  // namespace skip
