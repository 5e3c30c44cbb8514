#include "gameplay/song/RunTuning.h"

#include "data/state/GameState.h"
#include "engine/core/Engine.h"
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

}  // namespace skip
