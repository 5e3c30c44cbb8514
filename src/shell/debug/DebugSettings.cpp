/*
 * Sets the lowest accepted frame rate for this run and later ones, and registers the component
 * with a list of named fields.
 */
#include "shell/debug/DebugSettings.h"

namespace skip {

void DebugSettings::SetFPSMin(int value) {
  // Assigning to the temporary Saved writes to the store at once. ShowFPS compares against the
  // fpsMin member and reloads it from the store only when it starts, so both have to change
  // together.
  FPSMin() = value;
  fpsMin = value;
}

static const Registered<DebugSettings> registered{
    "DebugSettings",
    {Field("playerSpeed", &DebugSettings::playerSpeed),
     Field("isCheatInGame", &DebugSettings::isCheatInGame),
     Field("shakeTime", &DebugSettings::shakeTime), Field("shakeTime1", &DebugSettings::shakeTime1),
     Field("shakeAmount", &DebugSettings::shakeAmount),
     Field("shakeAmount1", &DebugSettings::shakeAmount1),
     Field("shakeDecreaseFactor", &DebugSettings::shakeDecreaseFactor),
     Field("shakeDecreaseFactor1", &DebugSettings::shakeDecreaseFactor1),
     Field("shakeType", &DebugSettings::shakeType),
     Field("shakeVector3", &DebugSettings::shakeVector3),
     Field("hitSoundName", &DebugSettings::hitSoundName), Field("NeedLag", &DebugSettings::NeedLag),
     Field("rtCamera", &DebugSettings::rtCamera), Field("AddSpeed", &DebugSettings::AddSpeed)}};

}  // namespace skip
