/*
 * Works out the tuning values that depend on the place, the device or a test group, and stores the
 * player's steering speed.
 */
#include "gameplay/song/RunTuning.h"

#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "data/tables/PlaceNumbers.h"
#include "engine/core/Engine.h"
#include "engine/files/Preferences.h"

namespace skip {

namespace {
constexpr const char* kPlayerSpeed = "PlayerSpeed";  // kept openly, beside the enciphered values
}  // namespace

float RunTuning::Tilt() const {
  return gameState().sceneId == PlaceNumbers::FestiveHarbour ? 5 : KuaiAngle;
}
// A value from SetMinBoltTime wins over the place's, even if it is 0, because only an empty
// optional means unset.
float RunTuning::MinBoltTime() const {
  return rise.value_or(gameState().sceneId == PlaceNumbers::AboveTheClouds ? -0.5f : 0);
}

RunTuning::RunTuning()
    : playerSpeed(engine()
                      .preferences->GetFloat(kPlayerSpeed)
                      .value_or(gameState().isPad == 1 ? 40.0f : 35.0f)) {}

// The group without protection reads 0, whatever is stored.
float RunTuning::ReadProtection(float stored) {
  return gameState().OtherChannel == TestGroups::NoProtection ? 0 : stored;
}

void RunTuning::SetPlayerSpeed(float speed) {
  playerSpeed = speed;
  engine().preferences->Set(kPlayerSpeed, speed);
}

}  // namespace skip
