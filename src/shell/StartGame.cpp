#include "shell/StartGame.h"

#include "engine/core/Engine.h"
#include "engine/core/World.h"
#include "shell/FixedKeys.h"

namespace skip {

void StartGame(Engine& engine) { engine.world->Load(std::string(SceneNames::Start)); }

}  // namespace skip
