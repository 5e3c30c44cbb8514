#include "services/adverts/HouseCards.h"

#include <algorithm>
#include <utility>

#include "engine/audio/Audio.h"
#include "hub/GameFlow.h"
#include "shell/GameSettings.h"

namespace skip {

class HouseCardWnd;

static const Registered<HouseCards> registered{"HouseCards"};

static constexpr float kTap = 0.25f;  // seconds until its sound is over

void HouseCards::Show(std::function<void(bool stayed)> whenEnded, float seconds) {
  if (Showing() || !gameSettings().Flag(SettingNames::HouseCards)) return whenEnded(false);
  ended = std::move(whenEnded);
  left = length = seconds;
  GameFlow::OpenWnd<HouseCardWnd>();
}

void HouseCards::OnFrame() {
  if (!Showing()) return;
  // The song behind may run at half speed; the card's seconds are real ones.
  left = std::max(left - engine().clock.RealFrameTime(), 0.0f);
  // The tap that has asked for it, and then the water alone.
  if (length - left > kTap) engine().audio->SetHushed(true);
  if (left == 0) End(true);
}

void HouseCards::End(bool stayed) {
  if (!Showing()) return;
  const auto tell = std::exchange(ended, {});
  GameFlow::Close<HouseCardWnd>();
  engine().audio->SetHushed(false);
  tell(stayed);
}

}  // namespace skip
