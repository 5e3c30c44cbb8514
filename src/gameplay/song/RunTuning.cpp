#include "gameplay/song/RunTuning.h"

#include "data/state/GameState.h"
#include "engine/core/Schedule.h"
#include "engine/files/Preferences.h"

namespace skip {

namespace {
constexpr const char* kPlayerSpeed = "PlayerSpeed";  // kept openly, beside the enciphered values
}

RunTuning::RunTuning()
    : playerSpeed(engine()
                      .preferences->GetFloat(kPlayerSpeed)
                      .value_or(gameState().isPad == 1 ? 40.0f : 35.0f)) {}

void RunTuning::SetPlayerSpeed(float speed) {
  playerSpeed = speed;
  engine().preferences->Set(kPlayerSpeed, speed);
}

void RunTuning::InvincibleTime(float seconds) {
  Invincible = true;
  engine().schedule->In(*this, seconds, [this] { Invincible = false; });
}

}  // namespace skip
